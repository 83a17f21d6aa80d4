/** What the requests for papers, medical literature and trials have in common. */
import { globalConfig } from '../core/config/globalConfig'
import type { FetchOptions } from '../core/http/types'
import { myFetch } from '../core/http/myFetch'
import type { ExportRequest } from './exportFormats'
import type { BackendSearchCondition, SearchFieldOption } from './searchConditions'
import { withoutNulls } from './withoutNulls'

export type SortOrder = 'desc' | 'asc'

/** What takes the place of an answer when the request has failed. */
export interface Failure {
  code?: number
  msg?: string
}

/** An answer of any search service. A failed request has a `code` in place of records. */
export interface FoundRecords<Found> {
  code?: number
  records?: Found[]
  /** The number of records found, on all pages. */
  total?: number
}

const scholarAddress = (path: string) => globalConfig.scholarSearchHost + path

/** Asks for a plain answer. What a record has none of may come as null, and is left out. */
export const askScholar = async <Answer>(path: string, options?: FetchOptions): Promise<Answer> =>
  withoutNulls(await myFetch<Answer>(scholarAddress(path), options))

export function searchByKeyword<Answer>(
  path: string,
  query: string,
  page: number,
  pageSize: number,
  searchType: string,
  sortBy: string,
  sortOrder: SortOrder,
  others: Record<string, unknown> = {},
): Promise<Answer> {
  return askScholar(path, {
    query: {
      query,
      page,
      page_size: pageSize,
      search_type: searchType,
      sort_by: sortBy,
      sort_order: sortOrder,
      ...others,
    },
  })
}

/** A page of medical records or trials. */
export interface ListPage<Found> extends Failure {
  list?: Found[]
  total?: number
}

/** The medical literature and the trials are searched in the same way, under paths of their own. */
export function listSearches<Found, Type extends string, Field extends string>(
  paths: Record<'fields' | 'keyword' | 'question' | 'conditions', string>,
) {
  return {
    getFields: (): Promise<{ fields?: SearchFieldOption[] }> => askScholar(paths.fields),

    byKeyword: (
      query: string,
      page = 1,
      pageSize = 10,
      searchType: Type | 'keyword' = 'keyword',
      sortBy: Field | 'relevance' = 'relevance',
      sortOrder: SortOrder = 'desc',
    ): Promise<ListPage<Found>> =>
      searchByKeyword(paths.keyword, query, page, pageSize, searchType, sortBy, sortOrder),

    byQuestion: (query: string, topK = 10): Promise<ListPage<Found>> =>
      askScholar(paths.question, {
        query: { query, top_k: topK },
        answersSoon: false,
      }),

    byConditions: (
      conditions: BackendSearchCondition[],
      page = 1,
      pageSize = 20,
      sortBy: Field | 'relevance' = 'relevance',
      sortOrder: SortOrder = 'desc',
    ): Promise<ListPage<Found>> =>
      searchByConditions(paths.conditions, conditions, page, pageSize, sortBy, sortOrder),
  }
}

/** The answer of a list search in the form that all kinds share. */
export const foundInList = <Found>({
  code,
  list,
  total,
}: ListPage<Found>): FoundRecords<Found> => ({
  code,
  records: list,
  total,
})

export function searchByConditions<Answer>(
  path: string,
  conditions: BackendSearchCondition[],
  page: number,
  pageSize: number,
  sortBy: string,
  sortOrder: SortOrder,
): Promise<Answer> {
  return askScholar(path, {
    method: 'POST',
    json: { conditions, page, page_size: pageSize, sort_by: sortBy, sort_order: sortOrder },
    answersSoon: true,
  })
}

/** An id or DOI stands in the path. One that would lead to another path names no record. */
export async function getAbout<Answer extends object>(
  id: string,
  pathOf: (id: string) => string,
  query?: Record<string, unknown>,
): Promise<Answer | Failure> {
  const segments = id.split('/')
  if (segments.some((segment) => segment === '.' || segment === '..')) {
    return { code: 404, msg: '未找到该文献' }
  }
  return myFetch(scholarAddress(pathOf(segments.map(encodeURIComponent).join('/'))), { query })
}

/** As `getAbout`, where the path takes the id as one segment. */
export const getDetail = <Answer extends object>(id: string, pathOf: (id: string) => string) =>
  getAbout<Answer>(id, (path) => pathOf(path.replaceAll('/', '%2F')))

/** Gives the HTTP answer itself, whatever its status; raises when there was none. */
export async function requestExport(path: string, request: ExportRequest): Promise<Response> {
  const response = await myFetch(scholarAddress(path), {
    method: 'POST',
    json: request,
    binary: true,
    binaryHasContentType: true,
  })
  if (response.status === 0) throw new Error()
  return response
}
