import { foundInList } from '../records/scholarService'
import type { SearchKind } from '../search/searchKind'
import type { Medical } from '../records/medical'
import {
  searchMedicalES,
  searchMedicalSemantic,
  type MedicalSearchType,
  type MedicalSortField,
} from '../records/medicalRequests'
import { medicalQuestions, medicalSearchTypes } from './medicalSearchTypes'

export const medicalSearchKind: SearchKind<Medical, MedicalSearchType, MedicalSortField> = {
  searchTypes: medicalSearchTypes,
  sortFields: [
    { value: 'relevance', label: '相关度' },
    { value: 'pub_date', label: '发表日期' },
  ],
  questionExamples: medicalQuestions,
  database: 'Med-journal',
  searchKeyword: async ({ query, page, pageSize, searchType, sortBy, sortOrder }) =>
    foundInList(await searchMedicalES(query, page, pageSize, searchType, sortBy, sortOrder)),
  searchQuestion: async (question, count) =>
    foundInList(await searchMedicalSemantic(question, count)),
  words: {
    keywordTab: '医学搜索',
    keywordExamples: '医学搜索示例',
    questionPlaceholder:
      '输入你的研究主题、方法或关注问题，AI 将为你找到最相关的医学文献\n' +
      '例如：COVID-19疫苗的有效性和安全性 或 CRISPR基因编辑在癌症治疗中的应用',
    questionExample: { title: 'AI智能搜索', hint: '点击随机填入AI搜索示例' },
    searchingKeyword: '搜索中...',
    searchingQuestion: '搜索中...',
    nothingFound: '暂无相关医学文献',
    questionNote: 'AI增强搜索显示最相关的结果，如需更多结果请使用医学搜索',
    failure: (reason) => ({ title: reason, message: '请检查网络连接或稍后重试' }),
  },
}
