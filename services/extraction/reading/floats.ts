import {
  around,
  contains,
  grown,
  heightOf,
  overlaps,
  sharedHeight,
  sharedWidth,
  widthOf,
  type Box,
} from '../../pdf/box'
import type { Caption } from './captions'

/** A figure or a table with its caption. */
export interface Float {
  caption: Caption
  box: Box
}

/** Where a drawing stands from its caption. Beside it, both begin at the same height. */
export type Side = 'above' | 'below' | 'beside'
export type Sides = Record<Caption['kind'], Side>

/** No drawing stands farther from its caption, or from the rest of it, in points. */
const MAX_GAP = 72
/** And no row of a table from the next, nor a word from its drawing. */
const MAX_ROW_GAP = 20
const MAX_WORD_GAP = 16
const MAX_NOTE_GAP = 12
/** A drawing and the caption beside it begin at the same height, but for this. */
const MAX_STEP = 18
const OTHER_SIDE_COST = 40
const OTHER_COLUMN_COST = 40

const gapBetween = (one: Box, other: Box) => ({
  x: Math.max(0, -sharedWidth(one, other)),
  y: Math.max(0, -sharedHeight(one, other)),
})

const isAt: Record<Side, (part: Box, caption: Box) => boolean> = {
  above: (part, caption) => part.bottom <= caption.top + 4,
  below: (part, caption) => part.top >= caption.bottom - 4,
  beside: (part, caption) => sharedWidth(part, caption) < 2,
}

function sideOf(part: Box, caption: Box): Side | undefined {
  if (isAt.above(part, caption)) return 'above'
  if (isAt.below(part, caption)) return 'below'
  const isLevel = beginsWith(part, caption) || endsWith(part, caption)
  return isLevel && isAt.beside(part, caption) ? 'beside' : undefined
}

const beginsWith = (part: Box, caption: Box) => Math.abs(part.top - caption.top) < MAX_STEP
const endsWith = (part: Box, caption: Box) => Math.abs(part.bottom - caption.bottom) < MAX_STEP

/** A drawing beside its caption does not begin above it unless both end together, nor reaches down to the next. */
const isBeside = (part: Box, whole: Box, caption: Caption, captions: Caption[]) =>
  (part.top > caption.box.top - MAX_STEP ||
    (!beginsWith(whole, caption.box) && part.bottom < caption.box.bottom + MAX_STEP)) &&
  !captions.some(
    ({ box }) =>
      box.top > caption.box.bottom &&
      sharedWidth(box, caption.box) > 0 &&
      part.top > box.top - MAX_STEP,
  )

/** Whether a part may belong to a table, as far as that has been found. */
function mayGoOn(table: Box, part: Box, { frames, ruled, cells }: FramedPage): boolean {
  const isNarrow = widthOf(part) < widthOf(table) * 0.8
  const isFramed = frames.some((frame) => contains(table, frame))
  const gap = gapBetween(table, part)
  if (cells.includes(part)) {
    // Small print as wide as a table is a text, or the notes right below it.
    const isWider = part.left < table.left - 5 || part.right > table.right + 5
    const isBelow = part.top > table.bottom - 4 && gap.y < MAX_NOTE_GAP && !isWider
    return isNarrow || (isFramed && isBelow)
  }
  // Beside the lines of a table stands another text, and below its last another drawing.
  const isWhole = ruled.some((lines) => contains(table, lines))
  const isOther = isFramed && gap.x > 0 && !frames.includes(part)
  return !isOther && !(isWhole && isNarrow && heightOf(part) > 30)
}

/**
 * Gives the captions of a page what is drawn around them. The nearest come first; nothing may reach over
 * running text, another caption, or its own.
 */
function gatherFloats(page: FramedPage, usualSide: Sides): Float[] {
  const { captions, ink, text, words, cells, grounds } = page
  const floats = captions.map((caption) => ({
    caption,
    /** Around what has been found. */
    whole: undefined as Box | undefined,
    side: undefined as Side | undefined,
  }))
  const left = new Set([...ink, ...cells])
  const isCell = new Set(cells)
  const textAround = text.map((box) => grown(box, -2))
  const printAround = [...textAround, ...page.print.map((box) => grown(box, -2))]
  const isWord = new Set(ink.filter((part) => words.some((word) => contains(grown(word, 2), part))))
  for (;;) {
    let best: { float: (typeof floats)[number]; whole: Box; side: Side; cost: number } | undefined
    for (const float of floats) {
      const { caption, whole } = float
      for (const part of left) {
        const side = float.side ?? sideOf(part, caption.box)
        if (!side || !isAt[side](part, caption.box)) continue
        if (caption.kind !== 'table' && grounds.includes(part)) continue
        // Lines over a whole column part figures from each other and from the text.
        if (caption.kind === 'figure' && heightOf(part) < 3 && widthOf(part) > 200) continue
        if (side === 'beside' && !isBeside(part, whole ?? part, caption, captions)) continue
        const table = caption.kind === 'table' ? whole : undefined
        if (table ? !mayGoOn(table, part, page) : isCell.has(part)) continue
        const gap = gapBetween(whole ?? caption.box, part)
        const isNext = caption.kind !== 'figure' && whole
        const wordGap = whole ? MAX_WORD_GAP : MAX_ROW_GAP
        const limit = isNext ? MAX_ROW_GAP : isWord.has(part) ? wordGap : MAX_GAP
        const isOverCaption = sharedWidth(part, caption.box) > widthOf(part) - 1
        const widest = side === 'beside' && !whole ? MAX_GAP * 2 : MAX_GAP
        if ((gap.x > widest && !isOverCaption) || gap.y > limit) continue
        // What stands over another column more likely belongs to a caption there.
        const isElsewhere = side !== 'beside' && sharedWidth(part, caption.box) <= 0
        const cost =
          gap.x +
          gap.y +
          (isElsewhere ? OTHER_COLUMN_COST : 0) +
          // A drawing below a table more likely belongs to the figure below it.
          (isNext && !isWord.has(part) && heightOf(part) > 40 ? OTHER_SIDE_COST : 0) +
          (!float.side && side !== usualSide[caption.kind] ? OTHER_SIDE_COST : 0)
        if (best && best.cost <= cost) continue
        const wider = whole ? around([whole, part]) : part
        const reach = around([wider, caption.box])
        const obstacles = caption.kind === 'figure' ? printAround : textAround
        const isBlocked =
          obstacles.some((box) => overlaps(box, wider)) ||
          captions.some(({ box }) => overlaps(grown(box, -2), wider)) ||
          obstacles.some(
            (box) =>
              overlaps(box, reach) &&
              sharedWidth(box, wider) > 0 &&
              sharedWidth(box, caption.box) > 0,
          )
        if (!isBlocked) best = { float, whole: wider, side, cost }
      }
    }
    if (!best) break
    const { float, whole, side } = best
    Object.assign(float, { whole, side })
    for (const part of left) if (contains(whole, part)) left.delete(part)
  }
  return floats
    .flatMap(({ caption, whole }) => (whole ? { caption, box: whole } : []))
    .filter(({ box }) => widthOf(box) > 30 && heightOf(box) > 14)
}

interface PageParts {
  captions: Caption[]
  ink: Box[]
  text: Box[]
  words: Box[]
  /** Small print: sentences in the cells of a table, or notes. */
  cells: Box[]
  /** Those that are set in the font of the running text, such as references. */
  print: Box[]
}

interface FramedPage extends PageParts {
  /** Tables with lines above and below them. */
  frames: Box[]
  /** Those whose rows stand between lines of one length. */
  ruled: Box[]
  grounds: Box[]
}

/** Captions in a narrow column of their own begin where their tables do. */
const isBesideStart = (caption: Box, rule: Box): boolean =>
  widthOf(caption) < widthOf(rule) / 2 &&
  Math.abs(caption.top - rule.top) < 6 &&
  rule.left > caption.right &&
  rule.left - caption.right < 40

/** Lines of one length above, in and below a table hold it together. Words may touch them. */
function joinRules({ captions, text }: PageParts, ink: Box[]): Box[] {
  const isRule = (part: Box) => heightOf(part) < 40 && widthOf(part) > 100
  const rules = ink.filter(isRule).sort((one, other) => one.top - other.top)
  const joined: Box[] = []
  for (const rule of rules) {
    const above = joined.findLast(
      ({ left, right }) => Math.abs(left - rule.left) < 2 && Math.abs(right - rule.right) < 2,
    )
    const between = above && { ...rule, top: above.bottom, bottom: rule.top }
    const inside = between ? text.filter((box) => overlaps(box, between)) : []
    const isTable =
      between &&
      !captions.some(({ box }) => overlaps(box, between) || isBesideStart(box, rule)) &&
      // Running text may stand there in two columns.
      !(inside.length && widthOf(around(inside)) > widthOf(rule) * 0.93)
    if (isTable) above.bottom = rule.bottom
    else joined.push({ ...rule })
  }
  return [...joined, ...ink.filter((part) => !isRule(part))]
}

/** The caption of a table may stand on the same ground, or in the same frame. */
function groundsOf(ink: Box[], captions: Caption[]): Box[] {
  const split = (parts: Box[], { box }: Caption) =>
    parts.flatMap((part) => {
      if (!contains(part, box)) return part
      return [
        { ...part, bottom: box.top },
        { ...part, top: box.bottom },
      ].filter((rest) => heightOf(rest) > 24)
    })
  return captions.reduce(split, ink).filter((part) => !ink.includes(part))
}

/** Text in a frame belongs to the drawing. */
function withFrames(page: PageParts): FramedPage {
  const grounds = groundsOf(page.ink, page.captions)
  const ink = joinRules(page, [...page.ink, ...grounds])
  const ruled = ink.filter((part) => heightOf(part) > 60 && !page.ink.includes(part))
  const frames = ink.filter(
    (part) => heightOf(part) > 14 && !page.captions.some(({ box }) => overlaps(box, part)),
  )
  const isOutside = (box: Box) => !frames.some((frame) => contains(grown(frame, 2), box))
  return {
    ...page,
    ink,
    text: page.text.filter(isOutside),
    print: page.print.filter(isOutside),
    frames: frames.filter((frame) => widthOf(frame) > 100),
    ruled,
    grounds,
  }
}

/** Publishers differ, but keep to their ways: the sides on which most captions find something, and near. */
export function gatherAll(pages: PageParts[]): Float[][] {
  const framed = pages.map(withFrames)
  const gather = (sides: Sides) => framed.map((page) => gatherFloats(page, sides))
  const usual: Sides = { figure: 'above', table: 'below', listing: 'below' }
  const choices = (['below', 'above'] as const).flatMap((table) =>
    (['above', 'below'] as const).map((figure) => {
      const floats = gather({ ...usual, table, figure })
      const all = floats.flat()
      const distance = all.reduce(
        (sum, { caption, box }) => sum + gapBetween(caption.box, box).y,
        0,
      )
      return { floats, rank: all.length * 1000 - distance }
    }),
  )
  return choices.reduce((one, other) => (other.rank > one.rank ? other : one)).floats
}
