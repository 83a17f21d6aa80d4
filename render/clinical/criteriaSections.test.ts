import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import CDECriteriaSection from './CDECriteriaSection.vue'
import ClinicalTrialsCriteriaSection from './ClinicalTrialsCriteriaSection.vue'

const cellsOf = (wrapper: ReturnType<typeof mount>) =>
  wrapper.findAll('tr').map((row) => row.findAll('td').map((cell) => cell.text()))

it('lists the drugs of CDE however their keys are named', () => {
  const sections = mount(CDECriteriaSection, {
    props: {
      inclusionCriteria: ['成年', '知情同意'],
      inclusionTranslations: ['Adult'],
      trialDrug: [
        { 序号: 7, 名称: '二甲双胍', 用法: '口服' },
        { name: 'Placebo', 用法用量: '同上' },
        { usage: '注射' },
      ],
      trialDrugTranslations: [{ name: 'Metformin', usage: '' }],
    },
  })
  expect(sections.findAll('h2').map((heading) => heading.text())).toEqual(['入选标准', '试验药'])
  expect(sections.findAll('li').map((item) => item.text())).toEqual(['成年Adult', '知情同意'])
  expect(cellsOf(sections).slice(1)).toEqual([
    ['7', '二甲双胍Metformin', '口服'],
    ['2', 'Placebo', '同上'],
    ['3', '-', '注射'],
  ])
})

it('shows one label or several, and only the translations there are', () => {
  const sections = mount(ClinicalTrialsCriteriaSection, {
    props: {
      interventions: [
        {
          InterventionName: 'Drug A',
          InterventionArmGroupLabelList: { InterventionArmGroupLabel: ['Arm 1', 'Arm 2'] },
        },
        { InterventionArmGroupLabelList: { InterventionArmGroupLabel: 'Arm 3' } },
        { InterventionType: 'Other' },
      ],
      interventionTranslations: [{ labels: ['', '第二组'] }],
      armGroups: [{ ArmGroupType: 'EXPERIMENTAL' }, { ArmGroupType: 'Experimental' }, {}],
    },
  })
  const [, first, second, third, , ...groups] = cellsOf(sections)
  expect(first[0]).toBe('Drug A分组:Arm 1Arm 2第二组')
  expect(second[0]).toBe('-分组:Arm 3')
  expect(third).toEqual(['-', '-', 'Other'])
  expect(groups.map((cells) => cells.slice(2))).toEqual([
    ['-', 'EXPERIMENTAL'],
    ['-', 'Experimental'],
    ['-', '-'],
  ])
  const badges = sections.findAll('#arm-groups .badge').map((badge) => badge.classes().join(' '))
  expect(badges).toEqual(['badge badge-blue', 'badge badge-grey', 'badge badge-grey'])
})
