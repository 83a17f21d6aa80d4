/**
 * What the kit's date fields go by: weeks that begin on Monday, and dates that exist. Of itself its date library
 * takes 31 February for 3 March.
 */
import dayjs, { type Dayjs, type PluginFunc } from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat.js'
import 'dayjs/locale/zh-cn'

interface Parsing {
  date: unknown
}

const WRITTEN_DATE = /^\d{4}\D\d{1,2}\D(\d{1,2})(?: [\d:]+)?$/

const refuseMissingDays: PluginFunc = (_options, { prototype }) => {
  const parser = prototype as Dayjs & { parse(parsing: Parsing): void }
  const { parse } = parser
  parser.parse = function (parsing) {
    parse.call(this, parsing)
    const [, day] = WRITTEN_DATE.exec(String(parsing.date)) ?? []
    if (day && this.date() !== Number(day)) parse.call(this, { ...parsing, date: null })
  }
}

// The kit's own reading of formats comes first, or it would not ask.
dayjs.extend(customParseFormat)
dayjs.extend(refuseMissingDays)
