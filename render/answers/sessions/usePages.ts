import { computed, ref, shallowRef } from 'vue'
import { useLatest } from '../../core/useLatest'

interface Page<Row> {
  rows: Row[]
  /** How many there are in all. Where the service doesn't tell, a page that isn't full is the last. */
  total?: number
}

/**
 * A list that grows page by page. `request` gives a page, counted from 1, or fails with what the user
 * should read. Only the newest request counts, so that a list loaded anew is never mixed with an older one.
 */
export function usePages<Row extends { id: number | string }>(
  pageSize: number,
  request: (page: number, signal: AbortSignal) => Promise<Page<Row>>,
  /** False for a row that the service does not have. */
  isStored: (row: Row) => boolean = () => true,
  /** Those of a page's rows that go behind the known ones. */
  findNew: (page: Row[], known: Row[]) => Row[] = withoutKnown,
) {
  const rows = shallowRef<Row[]>([])
  /** How many there are in all; infinitely many while that is unknown. */
  const total = ref(0)
  const hasMore = computed(() => rows.value.length < total.value)
  const isLoading = ref(false)
  /** Why the last request has failed; empty when it hasn't. */
  const failure = ref('')
  const latest = useLatest()
  /** Whether the last request was to add to the rows, not to replace them. */
  let isAdding = false

  /** Loads the list anew. The rows stay until others are there; `clear` takes them away at once. */
  async function load(): Promise<void> {
    isAdding = false
    await run()
  }

  /** After a failure the user says when to go on. */
  async function loadMore(): Promise<void> {
    if (isLoading.value || failure.value || !hasMore.value) return
    await add()
  }

  /** Puts the next page behind the rows, also where the first could not be loaded. */
  async function add(): Promise<void> {
    isAdding = true
    await run()
  }

  async function run(): Promise<void> {
    const signal = latest.start()
    isLoading.value = true
    failure.value = ''
    try {
      const found = await find(isAdding ? rows.value : [], signal)
      if (signal.aborted) return
      rows.value = found.rows
      total.value = found.total
    } catch (error) {
      if (signal.aborted) return
      console.error('加载列表失败:', error)
      failure.value = (error as Error).message || '请稍后重试'
    }
    isLoading.value = false
  }

  /**
   * Rows that came or went since have moved the others over the pages' edges: what is known already is
   * left out, and a page that holds nothing else is passed over.
   */
  async function find(known: Row[], signal: AbortSignal): Promise<Required<Page<Row>>> {
    const stored = known.filter(isStored).length
    for (let page = Math.floor(stored / pageSize) + 1; ; page++) {
      const answer = await request(page, signal)
      const fresh = findNew(answer.rows, known)
      const found = [...known, ...fresh]
      const total = answer.total ?? (answer.rows.length < pageSize ? 0 : Infinity)
      const all = total + known.length - stored
      const isLast = answer.rows.length === 0 || found.length >= all
      if (isLast) return { rows: found, total: found.length }
      if (fresh.length > 0 || signal.aborted) return { rows: found, total: all }
    }
  }

  /** Puts a row in the place of the one with its id. */
  const replace = (row: Row): void =>
    change(rows.value.map((known) => (known.id === row.id ? row : known)))

  const remove = (id: Row['id']): void => change(rows.value.filter((row) => row.id !== id))

  /** Rows have come or gone here; those that are not loaded yet stay as many. */
  function change(changed: Row[]): void {
    total.value += changed.length - rows.value.length
    rows.value = changed
    // An answer that is on its way may not know of the change yet.
    if (isLoading.value) void run()
  }

  /** Forgets everything, answers on their way included. */
  function clear(): void {
    latest.cancel()
    rows.value = []
    total.value = 0
    isLoading.value = false
    failure.value = ''
  }

  return {
    rows,
    total,
    hasMore,
    isLoading,
    failure,
    load,
    loadMore,
    add,
    retry: run,
    replace,
    remove,
    change,
    clear,
  }
}

function withoutKnown<Row extends { id: number | string }>(page: Row[], known: Row[]): Row[] {
  const ids = new Set(known.map(({ id }) => id))
  return page.filter(({ id }) => !ids.has(id))
}
