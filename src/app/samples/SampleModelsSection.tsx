/** The sample models on the home screen: each opens as a project of the user's own. */
import { ArrowRight, LayoutGrid } from 'lucide-react'
import { SAMPLE_MODELS, type SampleModel } from '../../ai/sampleModels'
import { tAppOnboarding as t } from '../../i18n/texts/appOnboarding'
import { applyTypography } from '../../i18n/typography'
import { appStore } from '../../store/appStore'
import { ImageWithFallback } from '../home/ImageWithFallback'
import { SAMPLES_ANCHOR } from './anchor'
import './SampleModelsSection.css'

const TITLE_ID = `${SAMPLES_ANCHOR}-titre`

const openSample = ({ id, projectName }: SampleModel) =>
  appStore.getState().open({ kind: 'new', name: projectName, template: 'modele', model: id })

export const SampleModelsSection = () => (
  <section id={SAMPLES_ANCHOR} className="sample-models" aria-labelledby={TITLE_ID}>
    <h2 className="row" id={TITLE_ID}>
      <LayoutGrid size={18} className="icon--orange" aria-hidden /> {t('models')}
    </h2>
    <p>{t('modelsText')}</p>
    <ul>
      {SAMPLE_MODELS.map((model) => (
        <li key={model.id}>
          <SampleModelCard model={model} onOpen={() => openSample(model)} />
        </li>
      ))}
    </ul>
  </section>
)

interface SampleModelCardProps {
  model: SampleModel
  onOpen: () => void
}

const SampleModelCard = ({ model, onOpen }: SampleModelCardProps) => (
  <button
    type="button"
    className="card column sample-card"
    aria-label={t('openModelNamed', { name: model.title })}
    onClick={onOpen}
  >
    <span className="sample-picture">
      <ImageWithFallback src={model.image} />
      <span className="row sample-open">
        {t('openModel')} <ArrowRight size={14} aria-hidden />
      </span>
    </span>
    <span className="column sample-text">
      <strong className="truncate">{model.title}</strong>
      <span>{applyTypography(model.summary)}</span>
      <span className="chips chips--close sample-tags">
        {model.tags.map((tag) => (
          <span key={tag}>{tag}</span>
        ))}
      </span>
    </span>
  </button>
)
