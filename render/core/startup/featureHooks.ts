/** What start-up, sign-in completion and the navigation guard ask of the features. */
export interface FeatureHooks {
  /** Puts remote import rules in place of the built-in ones; false when none of them is usable. */
  replaceFormatRules(rules: unknown[]): Promise<boolean>
  /** Loads the user's writings and opens the first. */
  loadDocuments(): Promise<void>
  loadCitationStyles(): Promise<void>
  /** Engines and languages of the full-text translation. */
  loadTranslateDictConfig(): Promise<unknown>
  /** Sends what the user has marked in PDF files while the service could not be reached. */
  sendUnsentAnnotations(): Promise<void>
  /** Saves what the open document still has; true when it may go, saved or given up by the user. */
  confirmLeaveWhenSyncing(): Promise<boolean>
  /** Asks before unanswered suggestions are lost; true lets the user leave the writer. */
  confirmLeaveWithPendingSuggestions(): Promise<boolean>
}

let hooks: FeatureHooks | undefined

/** Called by `render/main.ts`: core knows no feature. */
export function provideFeatureHooks(features: FeatureHooks): void {
  hooks = features
}

export function featureHooks(): FeatureHooks {
  if (!hooks) throw new Error('The features are asked for before start-up has provided them')
  return hooks
}
