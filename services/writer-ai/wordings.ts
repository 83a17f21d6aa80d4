/** What an editor of scholarly prose would change, with the reason. Of two that meet, the longer counts. */
export interface Wording {
  found: RegExp
  better: string
  reason: string
}

const spoken = '书面表达更正式'
const brief = '表达更简洁'
const exact = '用词更准确'
const empty = '这个词没有增加含义'

const chinese: [found: string, better: string, reason: string][] = [
  ['很多', '许多', spoken],
  ['因为', '由于', spoken],
  ['(?<!之)所以', '因此', spoken],
  ['觉得', '认为', spoken],
  ['怎么样?', '如何', spoken],
  ['大家都知道', '众所周知', spoken],
  ['现在', '目前', spoken],
  ['比如说?', '例如', spoken],
  ['差不多', '大约', spoken],
  ['没有?办法', '无法', spoken],
  ['做了', '开展了', spoken],
  ['好处', '优势', spoken],
  ['坏处', '弊端', spoken],
  ['这个', '该', spoken],
  ['越来越多的', '日益增多的', spoken],
  ['越来越重要', '日益重要', spoken],
  ['我们(?=提出|发现|认为|觉得|采用|使用|分析|研究|比较|讨论)', '本文', '学术写作少用人称'],
  ['非常重要', '至关重要', exact],
  ['非常', '极为', exact],
  ['很大的', '显著的', exact],
  ['很好的', '良好的', exact],
  ['很少', '极少', exact],
  ['一些', '部分', exact],
  ['有着', '具有', exact],
  ['用来', '用于', exact],
  ['可以看出', '可见', brief],
  ['可以(?=\\p{Script=Han})', '可', brief],
  ['能够', '能', brief],
  ['已经', '已', brief],
  ['但是', '但', brief],
  ['而且', '且', brief],
  ['并且', '并', brief],
  ['使得', '使', brief],
  ['的时候', '时', brief],
  ['可能会', '可能', brief],
  ['(?<!相)对于', '对', brief],
  ['(?<=\\p{Script=Han}),(?=\\p{Script=Han})', '，', '中文语句使用全角标点'],
  ['的的', '的', '删去重复的字'],
  ['了了', '了', '删去重复的字'],
]

const english: [found: string, better: string, reason: string][] = [
  ['a lot of(?= \\w+s\\b)', 'many', spoken],
  ['a lot of', 'much', spoken],
  ["don[’']t", 'do not', spoken],
  ["doesn[’']t", 'does not', spoken],
  ["can[’']t", 'cannot', spoken],
  ["isn[’']t", 'is not', spoken],
  ["it[’']s", 'it is', spoken],
  ['big', 'large', spoken],
  ['get', 'obtain', spoken],
  ['got', 'obtained', spoken],
  ['find out', 'determine', spoken],
  ['found out', 'determined', spoken],
  ['look at', 'examine', spoken],
  ['looked at', 'examined', spoken],
  ['shows that', 'indicates that', exact],
  ['show that', 'indicate that', exact],
  ['showed that', 'indicated that', exact],
  ['in order to', 'to', brief],
  ['due to the fact that', 'because', brief],
  ['is able to', 'can', brief],
  ['are able to', 'can', brief],
  ['the majority of', 'most', brief],
  ['a number of', 'several', brief],
  ['very ', '', empty],
  ['really ', '', empty],
]

export const wordings: Wording[] = [
  ...chinese.map(([found, better, reason]) => ({ found: new RegExp(found, 'gu'), better, reason })),
  ...english.map(([found, better, reason]) => ({
    found: new RegExp(`\\b${found}${found.endsWith(' ') ? '' : '\\b'}`, 'gu'),
    better,
    reason,
  })),
]
