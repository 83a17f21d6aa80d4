/**
 * Presses and programs store other signs than the usual ones for what looks the same in print. This file owns
 * how they become usual ones, wherever the text of a PDF is read.
 */
export function usualSigns(text: string): string {
  return joinAccents(
    withoutItalicSigns(text)
      .replace(/[\ufb00-\ufb06\u2f00-\u2fdf]|[！-～]/g, (sign) =>
        chinesePunctuation.includes(sign) ? sign : sign.normalize('NFKC'),
      )
      .replace(/[\u2e80-\u2eff]/g, (sign) => radicals[radicals.indexOf(sign) + 1] ?? sign),
  )
}

/** Chinese text is spread to the width of its column with blanks, which the reader of the page doesn't see. */
export const withoutSpreading = (text: string): string =>
  text.replace(/(?<=[\p{Script=Han}\u3001-\u301f！-～])\s+(?=[\p{Script=Han}\u3001-\u301f])/gu, '')

/** As wide as the characters, in Chinese text also by usual rules. */
const chinesePunctuation = '，；：？！（）～'

/** Parts of Chinese characters that have signs of their own, each followed by the whole character. */
const radicals =
  '⺟母⺠民⻁虎⻄西⻅见⻆角⻉贝⻋车⻓长⻔门⻘青⻚页⻛风⻜飞⻝食⻢马⻣骨⻤鬼⻥鱼⻦鸟⻨麦⻩黄⻬齐⻮齿⻰龙'

/** Italic letters, which a press keeps in the place of rare characters: A to Z, six signs, and a to z. */
const italics =
  '犃犅犆犇犈犉犌犎犐犑犓犔犕犖犗犘犙犚犛犜犝犞犠犡犢犣犤犥犦犧犨犩犪犫犮犱犲犳犵犺犻犼犽犾犿狀狅狆狇狉狊狋狌狏狑狓狔狕'
const italicSign = new RegExp(`[${italics}]`, 'g')

function withoutItalicSigns(text: string): string {
  // By itself, it is the one of them that stands in people's names.
  if (text.match(italicSign)?.join('') === '犇') return text
  return text.replace(italicSign, (sign) => String.fromCharCode(65 + italics.indexOf(sign)))
}

/** Accents that are drawn by themselves, before their letter, with the signs that combine with it. */
const looseAccents: Record<string, string> = {
  '´': '\u0301',
  ˋ: '\u0300',
  ˆ: '\u0302',
  '˜': '\u0303',
  '¨': '\u0308',
  ˇ: '\u030c',
  '˚': '\u030a',
}

function joinAccents(text: string): string {
  return text
    .replace(
      /([´ˋˆ˜¨ˇ˚]) ?(\p{L})/gu,
      (_, accent: string, letter: string) => (letter === 'ı' ? 'i' : letter) + looseAccents[accent],
    )
    .normalize('NFC')
}
