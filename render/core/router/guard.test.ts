import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeFeatures, fakeSession } from '../startup/fakePage'
import { createGuard } from './guard'

const component = { render: () => null }
const protectedPaths = ['/home', '/write', '/scholar/academic']

let session: ReturnType<typeof fakeSession>
let features: ReturnType<typeof fakeFeatures>

function startRouter() {
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      ...protectedPaths.map((path) => ({ path, component, meta: { requiresAuth: true } })),
      { path: '/login', component },
      { path: '/open', component },
      { path: '/:anything(.*)', component },
    ],
  })
  router.beforeEach(createGuard())
  return async (...paths: string[]) => {
    for (const path of paths) await router.push(path)
    return router.currentRoute.value.fullPath
  }
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  session = fakeSession()
  features = fakeFeatures()
})

it.each([
  ['signed out', '/write', '/login'],
  ['signed out', '/login?return_url=/write', '/login'],
  ['signed out', '/open', '/open'],
  ['signed in', '/write', '/write'],
  ['signed in', '/login', '/home'],
])('%s, a page that starts at %s ends at %s', async (state, start, end) => {
  session.restoreFromLocalStorage.mockImplementation(async () => {
    session.isLoggedIn = state === 'signed in'
  })
  expect(await startRouter()(start)).toBe(end)
})

it('asks for the stored sign-in once, and judges later navigations by the present one', async () => {
  const go = startRouter()
  expect(await go('/open', '/home')).toBe('/login')
  session.isLoggedIn = true
  expect(await go('/open', '/login')).toBe('/home')
  expect(await go('/open', '/loading')).toBe('/home')
  expect(session.restoreFromLocalStorage).toHaveBeenCalledTimes(1)
})

describe('leaving the writer', () => {
  beforeEach(() => void (session.isLoggedIn = true))

  it.each([
    ['/write', '/home', true],
    ['/home', '/write', false],
    ['/home', '/scholar/academic', true],
    ['/write', '/write?page=2', false],
    ['/scholar/academic', '/home', false],
  ])('from %s to %s asks about unsynchronised content: %s', async (from, to, asks) => {
    features.confirmLeaveWhenSyncing.mockResolvedValue(false)
    expect(await startRouter()(from, to)).toBe(asks ? from : to)
  })

  it('goes on when all is saved, and stays for suggestions that wait for an answer', async () => {
    expect(await startRouter()('/write', '/open')).toBe('/open')
    features.confirmLeaveWithPendingSuggestions.mockResolvedValue(false)
    expect(await startRouter()('/write', '/open')).toBe('/write')
  })
})
