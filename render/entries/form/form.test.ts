import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createEmptyEntry, sourceTypesEnum, type Entry } from '../entry'
import { sourceDynamicFieldConfig } from '../entryFormLayout'
import LiteratureDetailEdit from './LiteratureDetailEdit.vue'

function open(fields: Partial<Entry>) {
  const wrapper = mount(LiteratureDetailEdit, {
    props: {
      modelValue: { ...createEmptyEntry(), ...fields },
      'onUpdate:modelValue': (modelValue: Entry) => wrapper.setProps({ modelValue }),
    },
  })
  const input = (label: string) => wrapper.get<HTMLInputElement>(`input[aria-label="${label}"]`)
  return { wrapper, input, entry: () => wrapper.props('modelValue') }
}

const shown = (type: keyof typeof sourceDynamicFieldConfig) =>
  sourceDynamicFieldConfig[type].flatMap((block) =>
    block.fields.map(({ field, label }) => `${field} ${label}`),
  )

it('has a form for every entry type', () => {
  expect(Object.keys(sourceDynamicFieldConfig)).toEqual(sourceTypesEnum.map(({ value }) => value))
})

it.each([
  ['Conference Paper', ['name_of_event 会议名', 'date_of_event 会议日期'], 'source 会议名'],
  ['Conference Proceedings', ['source 会议名', 'title 会议论文集名称'], 'name_of_event 会议名'],
  ['Thesis', ['date_accessed 日期', 'date_published 学位年度'], 'doi DOI'],
  ['Patent', ['item_number 类型', 'author 发明人'], 'doi DOI'],
  ['Book', ['title 书名', 'pages 页数'], 'short_title 简短标题'],
] as const)('labels the fields of a %s', (type, present, absent) => {
  expect(shown(type)).toEqual(expect.arrayContaining([...present]))
  expect(shown(type)).not.toContain(absent)
})

it('edits dates by their parts and keeps every other field', async () => {
  const { input, entry } = open({ type: 'Book', source: 'Kept', date_published: '2021-07-15' })
  await input('出版日期（月）').setValue('8')
  expect(entry()).toMatchObject({ date_published: '2021-08-15', source: 'Kept' })
  await input('出版日期（月）').setValue('')
  expect(entry().date_published).toBe('2021')
  await input('出版日期（月）').setValue('3')
  expect(entry().date_published).toBe('2021-03-15')
  const slashed = open({ date_published: '2018/06/12' })
  expect(slashed.input('出版日期（日）').element.value).toBe('12')
})

it.each([
  [['2021', '13', '5'], '2021', '月'],
  [['2021', '2', '31'], '2021-02', '日'],
  [['21', '2', ''], '21', '年'],
  [['2024', '2', '29'], '2024-02-29', null],
])('keeps the part of %j that exists and marks the wrong one', async (parts, kept, wrong) => {
  const { wrapper, input, entry } = open({ type: 'Book' })
  for (const [i, part] of ['年', '月', '日'].entries()) {
    await input(`出版日期（${part}）`).setValue(parts[i])
  }
  expect(entry().date_published).toBe(kept)
  expect(wrapper.find('[aria-invalid="true"]').exists()).toBe(false)
  await input('出版日期（日）').trigger('blur')
  const marked = wrapper.findAll('[aria-invalid="true"]').map((one) => one.attributes('aria-label'))
  expect(marked).toEqual(wrong ? [`出版日期（${wrong}）`] : [])
})

it('sorts, renames, adds and removes the persons of a list', async () => {
  const person = (last_name: string) => ({ first_name: '', last_name })
  const { wrapper, input, entry } = open({ author: [person('A'), person('B')] })
  await wrapper.get('.handle').trigger('keydown', { key: 'ArrowDown' })
  await input('第 1 位的名').setValue('Jane')
  expect(entry().author).toEqual([{ first_name: 'Jane', last_name: 'B' }, person('A')])
  await wrapper.get('button[title="移除"]').trigger('click')
  const add = wrapper.findAll('button').find((button) => button.text() === '添加作者')
  await add?.trigger('click')
  expect(entry().author).toEqual([person('A'), person('')])
})
