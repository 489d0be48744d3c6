/** The user's preferences. Each control sends its own change and shows what the host has stored. */
import { FolderOpen, RefreshCw, ShieldCheck } from 'lucide-react'
import { useState } from 'react'
import type { SettingsPatch, SettingsRecord } from '../../../shared/settings'
import { formatVersionLabel } from '../../bridge/appVersion'
import { getBridge } from '../../bridge/bridge'
import { useHostAnswer } from '../../bridge/useHostAnswer'
import { watchLanguage } from '../../i18n/watchLanguage'
import { websiteUrl } from '../../i18n/website'
import { Button } from '../../kit/Button'
import { Segmented, Switch } from '../../kit/fields'
import { useAppStore } from '../../store/appStore'
import { SectionHeader } from '../home/SectionHeader'
import { tAppHome } from '../texts/appHome'
import { tSettings } from '../texts/settings'
import { SettingsGroup, SettingsRow } from './SettingsGroup'
import './SettingsSection.css'
import { changeSetting, checkUpdatesFromSettings } from './settingsActions'

const UNITS = ['mm', 'cm', 'm'] as const
const FREQUENCIES = ['2', '5', '10', '15']

const asOptions = <Value extends string>(values: readonly Value[]) =>
  values.map((value) => ({ value, label: value }))

export function SettingsSection() {
  watchLanguage()
  const [settings, setSettings] = useState<SettingsRecord | null>(null)

  useHostAnswer((host) => host.settings.get(), setSettings)

  if (!settings) return <p className="settings-loading">{tSettings('loading')}</p>

  const change = async (patch: SettingsPatch) => {
    const stored = await changeSetting(patch)
    if (stored) setSettings(stored)
  }

  return (
    <div className="settings-section">
      <SectionHeader eyebrow={tSettings('eyebrow')} title={tSettings('title')} />

      <SettingsGroup title={tSettings('language')}>
        <SettingsRow label={tSettings('language')} text={tSettings('languageText')}>
          <Segmented
            aria-label={tSettings('language')}
            value={settings.language ?? 'auto'}
            onChange={(language) => void change({ language })}
            options={[
              { value: 'auto', label: tSettings('languageAuto') },
              { value: 'fr', label: 'Français' },
              { value: 'en', label: 'English' },
            ]}
          />
        </SettingsRow>
      </SettingsGroup>

      <SettingsGroup title={tSettings('modelling')}>
        <SettingsRow label={tSettings('units')} text={tSettings('unitsText')}>
          <Segmented
            aria-label={tSettings('units')}
            value={settings.units}
            onChange={(units) => void change({ units })}
            options={asOptions(UNITS)}
          />
        </SettingsRow>
        <SettingsRow
          label={tSettings('navigation')}
          text={tSettings(settings.wheelNavigation === 'trackpad' ? 'navTrackpad' : 'navMouse')}
        >
          <Segmented
            aria-label={tSettings('navigation')}
            value={settings.wheelNavigation}
            onChange={(wheelNavigation) => void change({ wheelNavigation })}
            options={[
              { value: 'mouse', label: tSettings('mouse') },
              { value: 'trackpad', label: tSettings('trackpad') },
            ]}
          />
        </SettingsRow>
      </SettingsGroup>

      <SettingsGroup title={tSettings('gettingStarted')}>
        <SettingsRow label={tSettings('tips')} text={tSettings('tipsText')} wrap>
          <Switch
            aria-label={tSettings('tips')}
            checked={settings.tips !== false}
            onChange={(tips) => void change({ tips })}
          />
        </SettingsRow>
      </SettingsGroup>

      <SettingsGroup title={tSettings('files')}>
        <SettingsRow
          label={tSettings('autoSave')}
          text={tSettings('autoSaveText', { count: settings.autoSaveMinutes })}
        >
          <Switch
            aria-label={tSettings('autoSave')}
            checked={settings.autoSave}
            onChange={(autoSave) => void change({ autoSave })}
          />
        </SettingsRow>
        <SettingsRow label={tSettings('frequency')} text={tSettings('frequencyText')}>
          <Segmented
            aria-label={tSettings('frequency')}
            value={String(settings.autoSaveMinutes)}
            onChange={(minutes) => void change({ autoSaveMinutes: Number(minutes) })}
            options={asOptions(FREQUENCIES)}
          />
        </SettingsRow>
        <ProjectsFolderRow />
      </SettingsGroup>

      <SettingsGroup title={tSettings('privacy')} action={<PrivacyPolicyButton />}>
        <SettingsRow label={tSettings('telemetry')} text={tSettings('telemetryText')} wrap>
          <Switch
            aria-label={tSettings('telemetry')}
            checked={settings.telemetry !== false}
            onChange={(telemetry) => void change({ telemetry })}
          />
        </SettingsRow>
      </SettingsGroup>

      <SettingsGroup title={tSettings('application')}>
        <VersionRow />
      </SettingsGroup>
    </div>
  )
}

/** The folder is chosen in the system's own dialog: the page never names one. */
function ProjectsFolderRow() {
  const [folder, setFolder] = useState('')
  useHostAnswer(({ projects }) => projects.folder(), setFolder)

  const choose = async () => {
    const answer = await getBridge().projects.chooseFolder()
    if (answer.ok && answer.data) setFolder(answer.data)
  }

  return (
    <SettingsRow label={tSettings('projectsFolder')} text={folder}>
      <Button size="sm" icon={<FolderOpen aria-hidden />} onClick={() => void choose()}>
        {tSettings('change')}
      </Button>
    </SettingsRow>
  )
}

const PrivacyPolicyButton = () => (
  <Button
    size="sm"
    variant="ghost"
    icon={<ShieldCheck aria-hidden />}
    onClick={() =>
      void getBridge().app.openExternal(websiteUrl('/legal/confidentialite/#statistiques-logiciel'))
    }
  >
    {tSettings('privacyPolicy')}
  </Button>
)

function VersionRow() {
  const message = useAppStore((state) => state.update?.message)
  return (
    <>
      <SettingsRow label={tSettings('version')} text={`Tavelin ${formatVersionLabel()}`}>
        <Button size="sm" icon={<RefreshCw aria-hidden />} onClick={() => void checkUpdatesFromSettings()}>
          {tAppHome('checkUpdate')}
        </Button>
      </SettingsRow>
      {message && <p className="settings-message">{message}</p>}
    </>
  )
}
