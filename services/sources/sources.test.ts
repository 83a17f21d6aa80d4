import { afterAll, beforeAll, expect, it } from 'vitest'
import { examples } from '../data/examples'
import { startTestServices } from '../testServices'

let services: Awaited<ReturnType<typeof startTestServices>>

beforeAll(async () => {
  services = await startTestServices()
})
afterAll(() => services.close())

async function crossReference(path: string, body: unknown) {
  return (await services.request('academicSearch', 'POST', `/api${path}`, body)).json()
}

it('finds works by DOI, and by title with the same work first', async () => {
  const { doi, title } = examples.paper
  const search = (filters: unknown) =>
    crossReference('/v1/cross_ref/search', { filters, page: 1, page_size: 10, year: '1984-null' })
  for (const filters of [{ doi: { value: doi } }, { title: { value: title } }]) {
    const { data } = await search(filters)
    expect(data.items[0]).toMatchObject({ doi, title })
    expect(data.pagination).toMatchObject({ current: 1, page_size: 10 })
  }
  expect((await search({ doi: { value: '10.9999/unknown' } })).data.items).toEqual([])
  expect(await crossReference('/v1/cross_ref/update', { doi })).toMatchObject({ data: { title } })
  expect(await crossReference('/v1/cross_ref/update', { doi: '' })).toMatchObject({ code: 404 })
})

it('answers the examples of the import dialog with whole records that are marked as samples', async () => {
  const doi = '10.1038/s41522-018-0073-2'
  const { data } = await crossReference('/v1/cross_ref/update', { doi })
  const path = '/zq-scholar-backend/api/med/search?query=34234088&search_type=acquire_no'
  const { list } = await (await services.request('service', 'GET', path)).json()
  for (const [record, journal] of [
    [data, data.container_title[0]],
    [list[0], list[0].origin],
  ]) {
    expect(record.title).toContain('示例记录')
    expect([journal, record.volume, record.issue, record.abstract]).not.toContain('')
  }
  expect(data.authors).toHaveLength(4)
})

it('tells which DOIs are free to read', async () => {
  const free = '10.48550/arXiv.1706.03762'
  const { data } = await crossReference('/v2/cross_ref/oa', {
    dois: [free, examples.paper.doi, ''],
  })
  expect(data).toMatchObject({ [free]: { is_oa: true }, [examples.paper.doi]: { is_oa: false } })
  const page = await fetch(data[free].oa_url)
  expect(await page.text()).toContain(examples.preprint.title)
})

it.each([
  ['1706.03762v5', 200, examples.preprint.title],
  ['2101.99999', 200, 'ArXiv Query'],
  ['<b>', 400, 'Error'],
])('answers the archive query "%s" with a feed', async (id, status, lastTitle) => {
  const address = `${services.hosts.arxiv}/api/query?id_list=${encodeURIComponent(id)}`
  const answer = await fetch(address)
  const text = await answer.text()
  expect(answer.status).toBe(status)
  expect(text.match(/(?<=<title[^>]*>)[^<]+/g)?.at(-1)).toBe(lastTitle)
  expect(text).not.toContain('<b>')
})
