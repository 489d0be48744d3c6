/** Address of the product's web site, the same for host and page. */
export const SITE_BASE_URL = 'https://tavelin.example'
