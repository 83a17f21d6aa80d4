/** What the program uses of the citation processor, which comes without types. */
declare module 'citeproc' {
  import type { CslItem } from './cslItem'

  interface Surroundings {
    /** The text of a locale file; false when there is none. */
    retrieveLocale(tag: string): string | false
    retrieveItem(id: string): CslItem | undefined
  }

  interface Citation {
    citationID: string
    citationItems: { id: string }[]
    properties: { noteIndex: number }
  }

  type CitationPlace = [citationId: string, noteIndex: number]

  class Engine {
    constructor(surroundings: Surroundings, styleContent: string)
    /** Makes these the items in use. */
    updateItems(ids: string[]): void
    processCitationCluster(
      citation: Citation,
      before: CitationPlace[],
      after: CitationPlace[],
    ): [result: unknown, changed: [position: number, html: string, citationId: string][]]
    /** Begins anew with these citations; answers what each reads in the light of all the others. */
    rebuildProcessorState(
      citations: Citation[],
    ): [citationId: string, noteIndex: number, html: string][]
    /** False for a style without a bibliography. */
    makeBibliography(): [parameters: { hangingindent?: unknown }, entries: string[]] | false
  }

  const CSL: { Engine: typeof Engine }
  export type { CitationPlace, Engine }
  export default CSL
}
