interface StatTileProps {
  label: string
  value: string
  title?: string | undefined
}

/** One figure of a summary. */
export const StatTile = ({ label, value, title }: StatTileProps) => (
  <div className="card stat-tile" title={title}>
    <span>{label}</span>
    <strong className="truncate">{value}</strong>
  </div>
)
