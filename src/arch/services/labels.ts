/** What the interface calls the systems of the building services. Labels are read at each use: they follow the language. */
import { ARCH_LAYERS, type ArchLayer, type NetworkSystem } from '../layers'
import { tArchLabels } from './texts/labels'

type LabelKey = Parameters<typeof tArchLabels>[0]

export interface SystemLabel {
  readonly label: string
  readonly short: string
  readonly color: string
  readonly tagId: string
}

const system = (label: LabelKey, short: LabelKey, { color, id }: ArchLayer): SystemLabel => ({
  get label() {
    return tArchLabels(label)
  },
  get short() {
    return tArchLabels(short)
  },
  color,
  tagId: id,
})

/** In the order of every list of systems. */
export const NETWORK_SYSTEM_LABELS: Readonly<Record<NetworkSystem, SystemLabel>> = {
  electric: system('sysElectric', 'sysElectricShort', ARCH_LAYERS.electric),
  cold: system('sysCold', 'sysColdShort', ARCH_LAYERS.cold),
  hot: system('sysHot', 'sysHotShort', ARCH_LAYERS.hot),
  drain: system('sysDrain', 'sysDrainShort', ARCH_LAYERS.drain),
}

/** Offered for a drawn run, in metres. */
export const NETWORK_DIAMETERS: Readonly<Record<NetworkSystem, readonly number[]>> = {
  electric: [0.016, 0.02, 0.025],
  cold: [0.012, 0.016, 0.02],
  hot: [0.012, 0.016, 0.02],
  drain: [0.032, 0.04, 0.1],
}
