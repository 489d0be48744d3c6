/** Pages of the gallery, asked again whenever the question changes. */
import { useEffect, useState } from 'react'
import type { WorkshopItem, WorkshopQuery } from '../../../shared/tavelin-api'
import { findBridge } from '../../bridge/bridge'
import { asNumber } from '../../model/project/values'
import { readWorkshopItems } from './items'

interface Answer {
  question: string
  page: { items: WorkshopItem[]; total: number } | null
  error: string | null
}

/** Only the answer to the latest question shows a page; an error stays until a page has come. */
export function useWorkshopList(query: WorkshopQuery) {
  const [attempt, setAttempt] = useState(0)
  const [answer, setAnswer] = useState<Answer | null>(null)
  const question = JSON.stringify([query, attempt])

  useEffect(() => {
    let isLatest = true
    const [asked] = JSON.parse(question) as [WorkshopQuery]
    findBridge()
      ?.workshop.list(asked)
      .then((result) => {
        if (!isLatest) return
        const page = result.ok
          ? { items: readWorkshopItems(result.data?.items), total: asNumber(result.data?.total) }
          : null
        setAnswer({ question, page, error: result.ok ? null : result.error })
      })
    return () => {
      isLatest = false
    }
  }, [question])

  return {
    page: answer?.question === question ? answer.page : null,
    error: answer?.error ?? null,
    retry: () => setAttempt(attempt + 1),
    /** Shows a model as it is after a change. */
    replace(changed: WorkshopItem) {
      setAnswer((current) => {
        if (!current?.page) return current
        const items = current.page.items.map((item) => (item.id === changed.id ? changed : item))
        return { ...current, page: { ...current.page, items } }
      })
    },
  }
}
