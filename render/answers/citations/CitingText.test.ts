import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import CitingText from './CitingText.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('keeps its card beside a chip whose text is drawn anew, until there is no such chip', async () => {
  const chips = (...numbers: number[]) =>
    numbers
      .map((number) => `<b class="content-cite" data-cite="${number}" data-occurrence="0">#</b>`)
      .join('')
  const page = mount(
    {
      components: { CitingText },
      template: '<CitingText><p /><template #card>书</template></CitingText>',
    },
    { attachTo: document.body },
  )
  const draw = async (html: string) => {
    page.get('p').element.innerHTML = html
    await vi.advanceTimersByTimeAsync(0)
    await nextTick()
  }
  const card = () => document.querySelector('.citation-card')
  const shownChip = () => page.getComponent(CitingText).emitted('update:modelValue')?.at(-1)

  await draw(chips(1, 2))
  await page.get('[data-cite="2"]').trigger('mouseover')
  await vi.advanceTimersByTimeAsync(100)
  const opened = card()
  expect(opened?.textContent).toBe('书')

  await draw(chips(3, 2))
  expect(shownChip()).toEqual([page.get('[data-cite="2"]').element])
  expect(card()).toBe(opened)
  await draw(chips(3))
  expect(card()).toBeNull()
  page.unmount()
})
