/** The marks by which people recognise the ways to sign in. */

export const AppleMark = () => (
  <svg aria-hidden="true" width="16" height="18" viewBox="0 0 16 18" fill="#000">
    <path d="M8 5.3c.9 0 2.1-.9 3.7-.9 1.4 0 2.6.6 3.4 1.7a3.9 3.9 0 0 0 .4 6.9c-.7 2.2-2.2 4.5-3.8 4.5-1.2 0-1.7-.7-3.2-.7s-2.1.7-3.2.7C3.2 17.5.8 13.7.8 10c0-3.6 2.2-5.6 4.4-5.6 1.3 0 2.1.9 2.8.9Z" />
    <path d="M11.3.4c.2 1.9-1.5 3.7-3.3 3.7C7.8 2.3 9.4.6 11.3.4Z" />
  </svg>
)

/** A ring of four colours, open at the upper right, with a bar to its middle. */
export const GoogleMark = () => (
  <svg aria-hidden="true" width="18" height="18" viewBox="0 0 18 18" fill="none" strokeWidth="3.4">
    <path stroke="#ea4335" d="M14 4.3A7 7 0 0 0 2.9 5.6" />
    <path stroke="#fbbc05" d="M2.9 5.6a7 7 0 0 0 0 6.8" />
    <path stroke="#34a853" d="M2.9 12.4a7 7 0 0 0 10.7 1.9" />
    <path stroke="#4285f4" d="M13.6 14.3A7 7 0 0 0 16 9H9.2" />
  </svg>
)
