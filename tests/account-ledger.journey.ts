import { afterEach, expect, it } from 'vitest'
import { openInBrowser, stopPrograms } from './harness/program'

afterEach(stopPrograms)

it('shows what was spent on what, by time, product and page, and leads back', async () => {
  const { page } = await openInBrowser({ isSignedIn: true })
  await page.getByRole('button', { name: '学术搜索' }).click()
  await page.getByRole('button', { name: '用户菜单' }).click()
  await page.getByRole('menuitem', { name: '设置' }).click()
  await page.getByRole('button', { name: 'Token 使用明细' }).click()

  const headings = () => page.locator('.records th').allTextContents()
  const firstRecord = () => page.locator('.records tbody tr').first().textContent()
  const total = async () => {
    await page.locator('.el-loading-mask').waitFor({ state: 'detached' })
    const text = await page.getByText(/共 [\d,]+ 条数据/).textContent()
    return Number(text?.replace(/\D/g, ''))
  }

  await page.getByText('赠送', { exact: true }).first().waitFor()
  expect(await headings()).toEqual(['流水号', '新增 token', '来源类型', '入账时间'])

  await page.getByRole('button', { name: '消费明细' }).click()
  await page.getByText('墨岚 AI 研究助手').first().waitFor()
  expect(await headings()).toContain('功能模块')
  const ownOfWeek = await total()
  await page.getByRole('button', { name: '30天' }).click()
  const ownOfMonth = await total()
  expect(ownOfMonth).toBeGreaterThan(ownOfWeek)
  await page.getByRole('button', { name: '全部' }).click()
  expect(await total()).toBeGreaterThan(ownOfMonth)
  expect(await headings()).not.toContain('功能模块')

  await page.locator('.page-size').click()
  await page.getByRole('option', { name: '10 条/页' }).click()
  await expect.poll(() => page.locator('.records tbody tr').count()).toBe(10)
  const newest = await firstRecord()
  await page.getByRole('button', { name: '下一页' }).click()
  await expect.poll(firstRecord).not.toBe(newest)

  await page.getByRole('button', { name: '返回设置概览' }).click()
  await page.getByRole('button', { name: '关于与更新' }).click()
  await page.keyboard.press('Escape')
  await expect.poll(() => new URL(page.url()).hash).toMatch(/^#\/scholar/)
})
