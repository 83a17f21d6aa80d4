import type { SearchKind, SearchType, SortField } from '../search/searchKind'
import type { Paper } from './paper'
import {
  searchAcademic,
  searchSemantic,
  type PaperPage,
  type PaperSearchType,
  type PaperSortField,
} from './paperRequests'

export const paperSortFields: SortField<PaperSortField>[] = [
  { value: 'relevance', label: '相关度' },
  { value: 'year', label: '年份' },
  { value: 'cited_count', label: '被引数' },
]

const searchTypes: SearchType<PaperSearchType>[] = [
  {
    value: 'all',
    label: '综合',
    placeholder: '输入关键字综合搜索（标题、摘要、关键字、作者、DOI、ISSN、期刊名）',
    exampleTitle: '综合搜索',
    exampleHint: '点击随机填入综合搜索示例',
    examples: [
      'graph neural networks',
      'perovskite solar cells',
      'Hinton deep learning',
      'Nature reinforcement learning',
      'federated learning privacy',
      'gut microbiota obesity',
      'Science plastic',
    ],
  },
  {
    value: 'title',
    label: '标题',
    placeholder: '输入论文标题进行搜索',
    exampleTitle: '标题搜索',
    exampleHint: '点击随机填入标题示例',
    examples: [
      'Attention Is All You Need',
      'Deep Residual Learning for Image Recognition',
      'Long Short-Term Memory',
      'Random Forests',
      'BERT: Pre-training of Deep Bidirectional Transformers for Language Understanding',
    ],
  },
  {
    value: 'abstract',
    label: '摘要',
    placeholder: '输入摘要关键词进行搜索',
    exampleTitle: '摘要搜索',
    exampleHint: '点击随机填入摘要示例',
    examples: [
      'attention mechanism',
      'convolutional neural networks',
      'semi-supervised learning',
      'image segmentation',
      'reinforcement learning',
    ],
  },
  {
    value: 'keywords',
    label: '关键词',
    placeholder: '输入论文关键词进行搜索',
    exampleTitle: '关键词搜索',
    exampleHint: '点击随机填入关键词示例',
    examples: [
      'deep learning',
      'federated learning',
      'solid-state battery',
      'diabetes',
      'soil carbon',
      'climate change',
    ],
  },
  {
    value: 'author',
    label: '作者',
    placeholder: '输入完整作者姓名，如: Geoffrey Hinton',
    exampleTitle: '作者搜索',
    exampleHint: '点击随机填入作者示例',
    examples: ['Geoffrey Hinton', 'Yann LeCun', 'Yoshua Bengio', 'Leo Breiman', 'Kaiming He'],
  },
  {
    value: 'journal',
    label: '刊名',
    placeholder: '输入期刊名称，如: Nature',
    exampleTitle: '刊名搜索',
    exampleHint: '点击随机填入刊名示例',
    examples: [
      'Nature',
      'Science',
      'Cell',
      'Neural Computation',
      'Advances in Neural Information Processing Systems',
    ],
  },
  {
    value: 'issn',
    label: 'ISSN',
    placeholder: '输入ISSN，如: 0028-0836',
    exampleTitle: 'ISSN搜索',
    exampleHint: '点击随机填入ISSN示例',
    examples: ['0028-0836', '0036-8075', '0092-8674', '0899-7667', '0885-6125'],
  },
  {
    value: 'doi',
    label: 'DOI',
    placeholder: '输入DOI，如: 10.1038/nature12373',
    exampleTitle: 'DOI搜索',
    exampleHint: '点击随机填入DOI示例',
    examples: [
      '10.1038/nature14539',
      '10.1126/science.aar6404',
      '10.1038/171737a0',
      '10.1023/A:1010933404324',
      '10.1016/j.cell.2011.02.013',
      '10.1162/neco.1997.9.8.1735',
    ],
  },
]

const questionExamples = [
  'How deep learning supports diagnosis in medical imaging',
  'Effects of carbon neutrality policies on the energy mix',
  'Patient outcome prediction with federated learning that protects privacy',
  'How gut microbiota influence the development of type 2 diabetes',
  'Long-term stability of perovskite solar cells under humid conditions',
  'Methods that predict molecular properties with graph neural networks',
  'How biochar changes soil carbon and crop yield',
]

export const foundPapers = ({ code, papers, total }: PaperPage) => ({
  code,
  records: papers,
  total,
})

/** The paper search; `hasDoi` leaves out the papers that have no DOI. */
export const paperSearchKind = (
  hasDoi: () => boolean,
): SearchKind<Paper, PaperSearchType, PaperSortField> => ({
  searchTypes,
  sortFields: paperSortFields,
  questionExamples,
  database: 'datahubs',
  searchKeyword: async ({ query, page, pageSize, searchType, sortBy, sortOrder }) =>
    foundPapers(
      await searchAcademic(query, page, pageSize, searchType, sortBy, sortOrder, hasDoi()),
    ),
  searchQuestion: async (question, count) =>
    foundPapers(await searchSemantic(question, count, hasDoi())),
  words: {
    keywordTab: '学术搜索',
    keywordExamples: '学术搜索示例',
    questionPlaceholder:
      '输入你的研究主题、方法或关注问题，AI 将为你找到最相关的文献\n' +
      '例如：深度学习在医学影像诊断中的应用 或 碳中和政策对能源结构的影响',
    questionExample: {
      title: 'AI增强搜索示例',
      hint: '点击随机填入AI搜索示例，支持自然语言描述',
    },
    searchingKeyword: '正在学术数据库中搜索相关文献',
    searchingQuestion: '正在进行AI增强分析和相关性匹配',
    nothingFound: '未找到相关文献',
    questionNote: 'AI增强搜索显示最相关的结果，如需更多结果请使用学术搜索',
    failure: (reason) => ({ title: '搜索失败', message: reason }),
  },
})
