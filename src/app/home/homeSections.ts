/** The sections of the home screen, in the order of its navigation. */
import { Box, Folder, LifeBuoy, type LucideIcon, Settings, UserRound } from 'lucide-react'
import type { ComponentType } from 'react'
import type { HomeSection } from '../../store/types'
import { AccountSection } from '../account/AccountSection'
import { ProjectsSection } from '../projects/ProjectsSection'
import { SettingsSection } from '../settings/SettingsSection'
import { SupportSection } from '../support/SupportSection'
import { WorkshopSection } from '../workshop/WorkshopSection'

interface HomeNavItem {
  id: HomeSection
  label: 'navProjects' | 'navWorkshop' | 'navAccount' | 'navSettings' | 'navSupport'
  Icon: LucideIcon
  Section: ComponentType
}

export const HOME_NAV_ITEMS: readonly HomeNavItem[] = [
  { id: 'projects', label: 'navProjects', Icon: Folder, Section: ProjectsSection },
  { id: 'workshop', label: 'navWorkshop', Icon: Box, Section: WorkshopSection },
  { id: 'account', label: 'navAccount', Icon: UserRound, Section: AccountSection },
  { id: 'settings', label: 'navSettings', Icon: Settings, Section: SettingsSection },
  { id: 'support', label: 'navSupport', Icon: LifeBuoy, Section: SupportSection },
]
