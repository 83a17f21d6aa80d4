import { Random } from '../data/random'
import { languageOf } from './sentences'

/** The tones by their numbers in a request: 0 academic, 1 formal, 2 vivid, 3 plain, 4 social media. */
export const TONES = 5

/** What each tone says where another one uses any word of the row. */
const words = {
  zh: [
    ['表明', '显示', '告诉我们', '说明', '证明'],
    ['显著', '明显', '大大', '明显', '狠狠'],
    ['因此', '因此', '于是', '所以', '所以'],
    ['然而', '但是', '可是', '不过', '但'],
    ['此外', '同时', '不仅如此', '另外', '还有'],
    ['非常', '十分', '格外', '很', '超级'],
    ['目前', '当前', '如今', '现在', '现在'],
    ['许多', '诸多', '数不清的', '很多', '好多'],
    ['采用', '使用', '借助', '用了', '用上'],
    ['例如', '例如', '就像', '比如', '比如'],
    ['研究者', '研究人员', '探索者', '做研究的人', '科研人'],
    ['本研究', '本文', '这趟探索', '我们', '我们'],
  ],
  en: [
    ['demonstrates', 'shows', 'reveals', 'shows', 'proves'],
    ['demonstrate', 'show', 'reveal', 'show', 'prove'],
    ['substantially', 'considerably', 'dramatically', 'a lot', 'massively'],
    ['however', 'however', 'yet', 'but', 'but'],
    ['therefore', 'accordingly', 'and so', 'so', 'so'],
    ['furthermore', 'in addition', 'what is more', 'also', 'plus'],
    ['numerous', 'many', 'countless', 'many', 'tons of'],
    ['employ', 'use', 'harness', 'use', 'use'],
    ['crucial', 'important', 'vital', 'important', 'huge'],
    ['difficult', 'difficult', 'daunting', 'hard', 'tough'],
  ],
}

const openings = {
  zh: [
    ['总体而言，', '从研究的角度看，', '综合来看，'],
    ['需要指出的是，', '应当说明，', '现说明如下：'],
    ['不难想象，', '不妨把目光投向这里：', '细细看去，'],
    ['简单来说，', '说白了，', '换句话说，'],
    ['划重点！', '一句话讲清楚：', '速看👉'],
  ],
  en: [
    ['In summary: ', 'From a research perspective: ', 'On the whole: '],
    ['Please note: ', 'For the record: ', 'It should be stated: '],
    ['Picture this: ', 'Look closer: ', 'Imagine: '],
    ['Put simply: ', 'In plain words: ', 'In short: '],
    ['Key point: ', 'Must know 👉 ', 'In one line: '],
  ],
}

/** Says the same in another tone: with other words, and with an opening that belongs to the tone. */
export function changeTone(text: string, tone: number): string {
  const language = languageOf(text)
  const changed = words[language].reduce(
    (result, row) => exchange(result, row, tone),
    withoutOpening(text),
  )
  const unused = openings[language][tone].filter((opening) => !text.startsWith(opening))
  return new Random(Date.now()).pick(unused) + changed
}

/** What the text said before it was given a tone. */
export function withoutOpening(text: string): string {
  const opening = Object.values(openings)
    .flat(2)
    .find((one) => text.startsWith(one))
  return text.slice(opening?.length)
}

function exchange(text: string, row: string[], tone: number): string {
  const others = row.filter((word) => word !== row[tone]).sort((a, b) => b.length - a.length)
  // 显著性 is a term of its own, and so is "show" in "shower".
  const pattern = new RegExp(`(?<![a-z])(?:${others.join('|')})(?![a-z性])`, 'gi')
  return text.replace(pattern, (word) =>
    /^[A-Z]/.test(word) ? row[tone][0].toUpperCase() + row[tone].slice(1) : row[tone],
  )
}
