import { UNKNOWN, type Glyph } from './glyphs'
import { symbols } from './latexSymbols'

/** The signs of the usual fonts for formulas, each in its place. */
const fonts: [name: RegExp, signs: string, first?: number][] = [
  [/CMMI/, 'ΓΔΘΛΞΠΣΥΦΨΩαβγδϵζηθικλμνξπρστυϕχψωεϑϖϱςφ'],
  [/CMMI/, '⋆∂', 63],
  [/CMMI/, 'ıȷ℘\u20d7', 123],
  [/CMB?SY/, '−·×∗÷⋄±∓⊕⊖⊗⊘⊙◯∘∙≍≡⊆⊇≤≥≼≽∼≈⊂⊃≪≫≺≻←→↑↓↔↗↘≃⇐⇒⇑⇓⇔↖↙∝′∞∈∋△▽\u0338↦∀∃¬∅ℜℑ⊤⊥ℵ'],
  [/CMB?SY/, '∪∩⊎∧∨⊢⊣⌊⌋⌈⌉{}⟨⟩|‖↕⇕\\≀√⨿∇∫⊔⊓⊑⊒§†‡¶', 91],
  [/CMEX/, '()[]⌊⌋⌈⌉{}⟨⟩|‖/\\()()[]⌊⌋⌈⌉{}⟨⟩/\\()[]⌊⌋⌈⌉{}⟨⟩/\\/\\'],
  [/CMEX/, '⎛⎞⎡⎤⎣⎦⎢⎥⎧⎫⎩⎭⎨⎬⎪|⎝⎠⎜⎟⟨⟩⨆⨆∮∮⨀⨀⨁⨁⨂⨂', 48],
  [/CMEX/, '∑∏∫⋃⋂⨄⋀⋁∑∏∫⋃⋂⨄⋀⋁∐∐ˆˆˆ˜˜˜[]⌊⌋⌈⌉{}√√√√', 80],
]

function signAt(font: string, code: number): string | undefined {
  for (const [name, signs, first = 0] of fonts) {
    if (name.test(font) && signs[code - first]) return signs[code - first]
  }
  return undefined
}

const areAlike = (one: string, other: string) =>
  one === other || (symbols[one] ?? one) === (symbols[other] ?? other)

/**
 * Signs of formulas whose file doesn't say what they stand for are known by their places in the font, unless
 * the program that wrote the file has numbered them anew.
 */
export function withKnownSigns(glyphs: Glyph[]): Glyph[] {
  // Where a file doesn't tell, the text is the place.
  const isTold = ({ text, code }: Glyph) =>
    code < 0 || (text !== String.fromCharCode(code) && !/[\p{Cc}\p{Cn}\ufffd]/u.test(text))
  const isRenumbered = glyphs.some((glyph) => {
    const sign = signAt(glyph.font, glyph.code)
    return sign && isTold(glyph) && glyph.text in symbols && !areAlike(sign, glyph.text)
  })
  return glyphs.map((glyph) => {
    const { font, code, text } = glyph
    const sign = signAt(font, code)
    if (!sign || isTold(glyph) || /^[\p{L}\d]$/u.test(text)) return glyph
    return { ...glyph, text: isRenumbered ? UNKNOWN : sign }
  })
}
