import { onScopeDispose, watchEffect } from 'vue'

const programName = document.title

/** Names the window after what is open in it. The engine names printed files after their window. */
export function usePageTitle(title: () => string | undefined): void {
  watchEffect(() => (document.title = title() || programName))
  onScopeDispose(() => (document.title = programName))
}
