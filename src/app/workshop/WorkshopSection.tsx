/** The home screen's gallery: the community's models, and those that the user has published. */
import { useState } from 'react'
import { Segmented } from '../../kit/fields'
import { tAppWorkshop as t } from '../../workspace/workshop/texts'
import { WorkshopBrowser } from '../../workspace/workshop/WorkshopBrowser'
import { SectionHeader } from '../home/SectionHeader'
import { MyPublications } from './MyPublications'

export function WorkshopSection() {
  const [tab, setTab] = useState<'browse' | 'mine'>('browse')
  const title = (
    <>
      {t('titleBefore')} <em>{t('titleEm')}</em>
    </>
  )
  return (
    <div>
      <SectionHeader eyebrow={t('eyebrow')} title={title}>
        <Segmented
          value={tab}
          onChange={setTab}
          options={[
            { value: 'browse', label: t('browse') },
            { value: 'mine', label: t('mine') },
          ]}
        />
      </SectionHeader>
      {tab === 'browse' ? <WorkshopBrowser /> : <MyPublications />}
    </div>
  )
}
