import type { PageSettings } from '../../../base/settings'
import { hosts, supportEmail } from '../../../settings.json'

/** What the program's settings say when nobody wrote them into the page: the local services. */
export const defaultPageSettings: PageSettings = { hosts, supportEmail }

/** The settings that whoever serves the page has written into it. */
export const pageSettings: PageSettings = readPageSettings()

function readPageSettings(): PageSettings {
  const text = document.getElementById('page-settings')?.textContent
  return text ? (JSON.parse(text) as PageSettings) : defaultPageSettings
}
