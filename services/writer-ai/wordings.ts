import type { Wording } from './wordChanges'

/** What an editor of scholarly prose would change in any text, with the reason. */

const spoken = '书面表达更正式'
const twice = '两个词说的是同一个意思'
const spelling = '规范写法'

const chinese: [found: string, better: string, reason: string][] = [
  ['(?<=^|[，。；：（])比如说?', '例如', spoken],
  ['等等(?=[，。；、）])', '等', spoken],
  ['(?<=(?:如果|若)[^，。；]*)的话(?=，)', '', twice],
  ['能不能', '能否', spoken],
  ['是不是', '是否', spoken],
  ['涉及到', '涉及', twice],
  ['来自于', '来自', twice],
  ['原因是(?:由于|因为)', '原因是', twice],
  ['目的是为了', '目的是', twice],
  ['(?<=(?:大约|大概|约|近)在? ?[\\d.,～~-]+ ?(?:%|\\p{Script=Han}{0,2}))左右', '', twice],
  ['其它', '其他', spelling],
  ['阀值', '阈值', spelling],
  ['座标', '坐标', spelling],
  ['成份', '成分', spelling],
  ['帐户', '账户', spelling],
  ['布署', '部署', spelling],
  ...'的 了 在 和 与 是 为 将 被 以及 通过 进行 由于 因此 可以 对于'
    .split(' ')
    .map((word): [string, string, string] => [word + word, word, '删去重复的词']),
]

const english: [found: string, better: string, reason: string][] = [
  ['in order to', 'to', '表达更简洁'],
  [
    '(?<!(?:is|are|was|were|be|partly|mainly|largely) )due to the fact that',
    'because',
    '表达更简洁',
  ],
  ["can[’']t", 'cannot', spoken],
  ["won[’']t", 'will not', spoken],
  ...'do does did is are was were have has could would should'
    .split(' ')
    .map((verb): [string, string, string] => [`${verb}n[’']t`, `${verb} not`, spoken]),
]

/** "Why don't we" asks, and keeps its order. */
const UNASKED = '(?! (?:we|you|they|it|he|she|i)\\b)'

export const wordings: Wording[] = [
  ...chinese.map(([found, better, reason]) => ({ found: new RegExp(found, 'gu'), better, reason })),
  ...english.map(([found, better, reason]) => ({
    found: new RegExp(found + UNASKED, 'giu'),
    better,
    reason,
  })),
]
