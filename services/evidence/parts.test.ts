import { expect, it } from 'vitest'
import { partsOf } from './parts'

it('takes for the approach of a work what it sets out to examine, not what its field is called', () => {
  const { approach, subject } = partsOf({
    title: 'Energy mix: a review of the evidence on carbon neutrality policy',
    abstract:
      'Research on carbon neutrality policy has paid little attention to the energy mix. This paper examines the effect of environmental regulation on it. Data came from 40 plants.',
  })
  expect([approach?.[1], subject?.[1]]).toEqual(['环境规制', '能源结构'])
})
