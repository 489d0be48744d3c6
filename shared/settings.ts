/** The user's settings, as `preferences.json` keeps them. */
export interface SettingsRecord {
  projectsFolder: string | null
  autoSave: boolean
  autoSaveMinutes: number // 1 to 60
  units: 'cm' | 'm' | 'mm'
  recent: string[] // project paths, latest first
  lastOpenedPath: string | null
  wheelNavigation: 'mouse' | 'trackpad'
  seenVersion: string | null
  telemetry: boolean
  tips: boolean
  onboarding: Record<string, OnboardingRecord> // by account id
  language: LanguageSetting
}

type LanguageSetting = 'fr' | 'en' | 'auto'

/** First-run steps of one account; the dates are ISO 8601 texts. */
export interface OnboardingRecord {
  welcome?: string
  tour?: string
  nudges?: Record<string, number> // how often each was shown
}

/** What the page may change: the other settings decide which files it can reach. */
export type SettingsPatch = Partial<Omit<SettingsRecord, 'projectsFolder' | 'recent' | 'lastOpenedPath'>>
