/** The medical literature search. Its answers are plain records; a failed request has none of the keys. */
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
import type { Medical, MedicalDetail } from './medical'

export type MedicalSearchType =
  | 'all'
  | 'title'
  | 'abstract'
  | 'keywords'
  | 'authors'
  | 'container_title'
  | 'issn'
  | 'cnssn'
  | 'doi'
  | 'pmcid'
  | 'acquire_no'
export type MedicalSortField = 'relevance' | 'pub_date'

export interface MedicalPage extends Failure {
  list?: Medical[]
  total?: number
}

export const getMedicalSearchFields = (): Promise<{ fields?: SearchFieldOption[] }> =>
  myFetch(scholarAddress(globalConfig.medicalSearchFieldsPathName))

export function searchMedicalAdvanced(
  conditions: BackendSearchCondition[],
  page = 1,
  pageSize = 20,
  sortBy: MedicalSortField = 'relevance',
  sortOrder: SortOrder = 'desc',
): Promise<MedicalPage> {
  const path = globalConfig.medicalSearchAdvancedPathName
  return searchByConditions(path, conditions, page, pageSize, sortBy, sortOrder)
}

export const searchMedicalSemantic = (query: string, topK = 10): Promise<MedicalPage> =>
  myFetch(scholarAddress(globalConfig.medicalSearchSemanticPathName), {
    query: { query, top_k: topK },
  })

export const searchMedicalES = (
  query: string,
  page = 1,
  pageSize = 10,
  searchType: MedicalSearchType | 'keyword' = 'keyword',
  sortBy: MedicalSortField = 'relevance',
  sortOrder: SortOrder = 'desc',
): Promise<MedicalPage> =>
  searchByKeyword(
    globalConfig.medicalSearchPathName,
    query,
    page,
    pageSize,
    searchType,
    sortBy,
    sortOrder,
  )

export const getMedicalDetail = (id: string): Promise<{ detail?: MedicalDetail } & Failure> =>
  getDetail(id, globalConfig.medicalDetailPathName)

export const getSimilarMedical = (id: string, limit = 5): Promise<{ meds?: Medical[] } & Failure> =>
  getAbout(id, globalConfig.medicalSimilarPathName, { limit })

export const exportMedicals = (request: ExportRequest): Promise<Response> =>
  requestExport(globalConfig.medicalExportPathName, request)
