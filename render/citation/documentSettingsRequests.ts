import { globalConfig } from '../core/config/globalConfig'
import { myFetch } from '../core/http/myFetch'
import type { ResponseEnvelope } from '../core/http/types'
import type { DocumentSettingsChanges, DocumentSettingsRecord } from './documentSettingsStore'

/** The settings stand at the top level of the answer. */
export const getDocumentSettings = (
  documentId: number,
): Promise<Partial<DocumentSettingsRecord & ResponseEnvelope>> =>
  myFetch(globalConfig.host + globalConfig.documentSettingsPathName(documentId))

export const updateDocumentSettings = (
  documentId: number,
  changes: DocumentSettingsChanges,
): Promise<ResponseEnvelope> =>
  myFetch(globalConfig.host + globalConfig.documentSettingsUpdatePathName(documentId), {
    method: 'POST',
    json: changes,
  })
