import { LogoLoader } from '../../kit/Logo'

/** Covers the whole editor while it, or a project, is being loaded. Keys and clicks reach the questions above it alone. */
export const EditorLoading = ({ text }: { text: string }) => (
  <div className="screen screen--centered editor-loading" role="status" data-modal-open="true">
    <LogoLoader size={40} />
    <p className="label-caps">{text}</p>
  </div>
)
