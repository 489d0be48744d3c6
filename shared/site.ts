/** Address of the product's web site, the same for host and page. */
export const SITE_BASE_URL = 'https://tavelin.example'

/** Where the operators of public services reach the maker. */
export const CONTACT_EMAIL = 'contact@tavelin.example'
