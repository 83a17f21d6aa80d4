import { describe, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import {
  buildSearchConditions,
  type ConditionValue,
  type FieldType,
  type SearchCondition,
  type SearchFieldOption,
} from '../../records/searchConditions'
import { useConditionRows } from './useConditionRows'

const types: FieldType[] = [
  ...(['text', 'keyword', 'date', 'year', 'number', 'range', 'select', 'multiselect'] as const),
]
const options: SearchFieldOption[] = types.map((type) => ({ field: type, label: 'L', type }))

const row = (
  field: string,
  matchType: string,
  value: ConditionValue,
  operator: SearchCondition['operator'] = null,
): SearchCondition => ({ operator, field, matchType, value })

function build(rows: SearchCondition[] = [], fields = options) {
  const onChange = vi.fn()
  const builder = useConditionRows(() => fields, onChange)
  builder.setInitialConditions(rows)
  return { ...builder, onChange }
}

const from2020 = { start: 2020, end: null }

describe('a condition', () => {
  it.each<[string, string, ConditionValue, string, unknown]>([
    ['text', 'fuzzy', ' a "b" ', 'L 包含 " a "b" "', ' a "b" '],
    ['text', 'phrase', 'a', 'L 短语匹配 "a"', 'a'],
    ['keyword', 'exact', 'a', 'L 精确匹配 "a"', 'a'],
    ['date', 'exact', '2024-05-01', 'L 等于 2024-05-01', '2024-05-01'],
    ['date', 'range', { start: null, end: '2024-05-01' }, 'L <= 2024-05-01', '<=2024-05-01'],
    ['year', 'exact', 2019, 'L 等于 2019年', 2019],
    ['year', 'range', { start: 2018, end: 2023 }, 'L 在 2018年 至 2023年 之间', '2018,2023'],
    ['year', 'range', from2020, 'L >= 2020年', '>=2020'],
    ['number', 'range', { min: 0, max: 5 }, 'L 在 0 至 5 之间', '0,5'],
    ['number', 'range', { min: null, max: 5 }, 'L <= 5', '<=5'],
    ['range', 'range', { start: '3', end: '' }, '', '>=3'],
    ['select', 'select', ['a', 'b'], 'L 包含 [a、b]', ['a', 'b']],
    ['multiselect', 'exact', ['a'], 'L 包含 [a]', ['a']],
    ['unlisted', 'fuzzy', 'a', 'unlisted 包含 "a"', 'a'],
  ])('on a %s field (%s) of %j reads "%s"', (field, matchType, value, text, sent) => {
    const builder = build([row(field, matchType, value)])
    expect(builder.pseudoSql.value).toBe(text)
    expect(builder.getSearchedRows()).toMatchObject([{ field, matchType, value: sent }])
  })

  it.each<[string, string, ConditionValue]>([
    ['', 'fuzzy', 'a'],
    ['text', 'fuzzy', '  '],
    ['year', 'exact', 'a'],
    ['year', 'range', { start: null, end: null }],
    ['number', 'range', { min: null, max: null }],
    ['select', 'select', []],
  ])('on the field "%s" (%s) of %j says nothing', (field, matchType, value) => {
    const builder = build([row(field, matchType, value)])
    expect(builder.pseudoSql.value).toBe('')
    expect(builder.canSearch.value).toBe(false)
  })

  it.each<[string, string, ConditionValue, string, ConditionValue]>([
    ['number', 'fuzzy', 'a', 'range', { min: null, max: null }],
    ['date', 'exact', 'deep learning', 'exact', null],
    ['date', 'exact', from2020, 'exact', null],
    ['year', 'exact', '2019', 'exact', null],
    ['year', 'range', 2019, 'range', { start: null, end: null }],
    ['year', 'range', { start: '2020-03-05', end: 2021 }, 'range', { start: null, end: 2021 }],
    ['range', 'fuzzy', 'a', 'range', { start: '', end: '' }],
    ['select', 'select', 'a', 'select', []],
    ['select', 'exact', ['a'], 'exact', ''],
    ['text', 'fuzzy', from2020, 'fuzzy', ''],
    ['keyword', 'exact', 2019, 'exact', '2019'],
    ['multiselect', 'fuzzy', null, 'exact', []],
  ])('that moves to a %s field (%s) with %j fits it', (field, matchType, value, match, fitted) => {
    const builder = build([row(field, matchType, value)])
    builder.updateCondition()
    expect(builder.rows.value[0]).toMatchObject({ matchType: match, value: fitted })
  })

  it.each<[string, string, ConditionValue, string, ConditionValue]>([
    ['year', 'exact', '2018,2023', 'range', { start: 2018, end: 2023 }],
    ['year', 'range', '>=2020', 'range', from2020],
    ['year', 'exact', '2019', 'exact', 2019],
    ['date', 'range', '<=2024-05-01', 'range', { start: null, end: '2024-05-01' }],
    ['number', 'range', '>=0.5', 'range', { min: 0.5, max: null }],
    ['range', 'range', '1, 3', 'range', { start: '1', end: '3' }],
    ['text', 'fuzzy', 'a, b', 'fuzzy', 'a, b'],
    ['year', 'range', from2020, 'range', from2020],
  ])('saved on a %s field (%s) as %j comes back', (field, matchType, saved, match, value) => {
    const builder = build()
    builder.setConditions([row(field, matchType, saved)])
    expect(builder.rows.value).toMatchObject([{ id: 'condition_1', matchType: match, value }])
    expect(builder.onChange).toHaveBeenCalledOnce()
  })
})

it('joins conditions by their operators, leaving out those that say nothing', () => {
  const empty = row('year', 'range', { start: null, end: null }, 'AND')
  const builder = build([row('text', 'fuzzy', 'a'), empty, row('text', 'exact', 'b', 'NOT')])
  expect(builder.pseudoSql.value).toBe('L 包含 "a" 非 L 精确匹配 "b"')
  expect(builder.getSearchedRows()).toHaveLength(2)

  builder.removeCondition(0)
  builder.removeCondition(0)
  expect(builder.pseudoSql.value).toBe('L 精确匹配 "b"')
})

it('takes ten conditions, the first for the first field of the service', async () => {
  const fields = ref<SearchFieldOption[]>([])
  const builder = useConditionRows(() => fields.value, vi.fn())
  builder.addDefaultCondition()
  expect(builder.rows.value).toEqual([])
  fields.value = [{ field: 'when', label: 'L', type: 'date', match_types: ['range'] }]
  await vi.waitFor(() => expect(builder.rows.value).toHaveLength(1))
  expect(builder.rows.value[0]).toMatchObject({ field: 'when', matchType: 'range', operator: null })

  for (let count = 0; count < 12; count++) builder.addCondition()
  expect(builder.rows.value).toHaveLength(10)
  expect(builder.rows.value[9].operator).toBe('AND')
  builder.clearAll()
  expect(builder.rows.value).toMatchObject([{ id: 'condition_11', field: 'when' }])
})

it('writes the conditions of a request from rows in either form', () => {
  const values = [['a', '', 0], from2020, { min: 1, max: null }, { start: null, end: null }, 'x']
  const rows = values.map((value) => ({ ...row('f', '', value as ConditionValue) }))
  expect(buildSearchConditions(rows).map(({ value }) => value)).toEqual([
    ...[['a', 0], '2020,', '1,', ',', 'x'],
  ])
  expect(buildSearchConditions(rows)[0]).toMatchObject({ operator: 'AND', match_type: 'fuzzy' })
  expect(buildSearchConditions(undefined as never)).toEqual([])
})
