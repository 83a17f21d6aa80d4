/** The address itself when it leads to the web; empty for any other text or scheme. */
export function safeHttpUrl(text: string | null | undefined): string {
  const address = text?.trim() ?? ''
  return /^https?:\/\//i.test(address) && URL.canParse(address) ? address : ''
}

/** The page of the DOI resolver that leads to a work. */
export const doiAddress = (doi: string): string =>
  `https://doi.org/${encodeURIComponent(doi.trim()).replaceAll('%2F', '/')}`

const OWN_MACHINE = /^https?:\/\/(?:localhost|127\.[\d.]+|\[::1\])(?:[:/]|$)/i

/** What a reference tells: an address on the user's own machine leads nobody else anywhere. */
export const citableAddress = (address = ''): string => (OWN_MACHINE.test(address) ? '' : address)
