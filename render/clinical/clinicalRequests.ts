/** The trial search. Its answers are plain records; a failed request has none of the keys. */
import { globalConfig } from '../core/config/globalConfig'
import { myFetch } from '../core/http/myFetch'
import type { ExportRequest } from '../search/exportFormats'
import {
  getAbout,
  getDetail,
  requestExport,
  scholarAddress,
  searchByConditions,
  searchByKeyword,
  type Failure,
  type SortOrder,
} from '../search/scholarService'
import type { BackendSearchCondition, SearchFieldOption } from '../search/searchConditions'
import type { Clinical, ClinicalDetail } from './clinical'

export type ClinicalSearchType =
  | 'all'
  | 'public_title'
  | 'scientific_title'
  | 'abstract'
  | 'indication'
  | 'interventions'
  | 'funded_type'
  | 'aus'
  | 'au_af'
  | 'trial_id'
export type ClinicalSortField = 'relevance' | 'registration_date'

export interface ClinicalPage extends Failure {
  list?: Clinical[]
  total?: number
}

export const getClinicalSearchFields = (): Promise<{ fields?: SearchFieldOption[] }> =>
  myFetch(scholarAddress(globalConfig.clinicalSearchFieldsPathName))

export const searchClinicalES = (
  query: string,
  page = 1,
  pageSize = 10,
  searchType: ClinicalSearchType | 'keyword' = 'keyword',
  sortBy: ClinicalSortField = 'relevance',
  sortOrder: SortOrder = 'desc',
): Promise<ClinicalPage> =>
  searchByKeyword(
    globalConfig.clinicalSearchPathName,
    query,
    page,
    pageSize,
    searchType,
    sortBy,
    sortOrder,
  )

export const searchClinicalSemantic = (query: string, topK = 10): Promise<ClinicalPage> =>
  myFetch(scholarAddress(globalConfig.clinicalSearchSemanticPathName), {
    query: { query, top_k: topK },
  })

export function searchClinicalAdvanced(
  searchConditions: BackendSearchCondition[],
  page = 1,
  pageSize = 20,
  sortBy: ClinicalSortField = 'relevance',
  sortOrder: SortOrder = 'desc',
): Promise<ClinicalPage> {
  const path = globalConfig.clinicalSearchAdvancedPathName
  return searchByConditions(path, searchConditions, page, pageSize, sortBy, sortOrder)
}

interface DetailAnswer extends Failure {
  /** Of an unknown trial only the reason comes, as text. */
  detail?: ClinicalDetail | string | null
}

export const getClinicalDetail = (id: string): Promise<DetailAnswer> =>
  getDetail(id, globalConfig.clinicalDetailPathName)

/** The trial of an answer that has one. */
export const trialOf = ({ detail }: DetailAnswer): ClinicalDetail | null =>
  detail && typeof detail === 'object' && !Array.isArray(detail) ? detail : null

export const getSimilarClinical = (
  id: string,
  limit = 5,
): Promise<{ clinicals?: Clinical[] } & Failure> =>
  getAbout(id, globalConfig.clinicalSimilarPathName, { limit })

export const exportClinicals = (request: ExportRequest): Promise<Response> =>
  requestExport(globalConfig.clinicalExportPathName, request)
