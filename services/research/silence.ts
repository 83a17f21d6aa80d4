import type { Dossier } from './dossier'

const reasons = {
  zh: (names: string) => `没有文献同时谈到${names}`,
  en: (names: string) => `no work speaks of ${names} as well`,
}

/** Nothing is certain where no work treats all that the question names. */
export function doubtWhatIsMissing({ missing = [], claims, scope }: Dossier): void {
  if (!missing.length) return
  const downgradeReason = reasons[scope.reportLang](missing.map((name) => `“${name}”`).join('、'))
  for (const claim of claims) Object.assign(claim, { certainty: '低', downgradeReason })
}
