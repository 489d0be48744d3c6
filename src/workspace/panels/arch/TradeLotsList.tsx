import { ChevronDown, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { TRADE_LOTS, type TradeLot } from '../../../arch/house/catalogue/trades'
import type { TradeLine } from '../../../arch/quantities/tradeLines'
import { quantityTradeLabel, quantityUnitLabel } from '../../../arch/quantities/tradeLines'
import { formatQuantity } from '../../../i18n/format'
import { applyTypography } from '../../../i18n/typography'
import { tArchPanels as t } from '../../texts/archPanels'
import { glossaryFor } from './glossary'

/** What each trade has to supply or do, one trade unfolded at a time or all of them. */
export function TradeLotsList({ lines }: { lines: readonly TradeLine[] }) {
  const [expanded, setExpanded] = useState<ReadonlySet<TradeLot>>(new Set())
  const trades = TRADE_LOTS.filter((trade) => lines.some(({ lot }) => lot === trade))
  const isAllExpanded = trades.every((trade) => expanded.has(trade))
  const toggle = (trade: TradeLot) => {
    const next = new Set(expanded)
    if (!next.delete(trade)) next.add(trade)
    setExpanded(next)
  }
  return (
    <section>
      <div className="panel-row">
        <h4 className="label-caps">{t('trades')}</h4>
        <button
          type="button"
          className="link-button take-off-link"
          onClick={() => setExpanded(new Set(isAllExpanded ? [] : trades))}
        >
          {t(isAllExpanded ? 'collapseAll' : 'expandAll')}
        </button>
      </div>
      {trades.map((trade) => {
        const own = lines.filter(({ lot }) => lot === trade)
        const isExpanded = expanded.has(trade)
        return (
          <div key={trade} className="trade">
            <button
              type="button"
              className="row trade-title"
              aria-expanded={isExpanded}
              onClick={() => toggle(trade)}
            >
              {isExpanded ? (
                <ChevronDown size={14} className="icon--muted" />
              ) : (
                <ChevronRight size={14} className="icon--muted" />
              )}
              <span className="truncate">{quantityTradeLabel(trade)}</span>
              <small>{own.length}</small>
            </button>
            {isExpanded && <TradeLines lines={own} />}
          </div>
        )
      })}
    </section>
  )
}

const TradeLines = ({ lines }: { lines: readonly TradeLine[] }) => (
  <table className="take-off-table">
    <tbody>
      {lines.map(({ designation, unit, quantity }) => (
        <tr key={designation + unit} title={glossaryFor(designation)}>
          <td>{applyTypography(designation)}</td>
          <td>{formatQuantity(quantity, quantityUnitLabel(unit), 2)}</td>
        </tr>
      ))}
    </tbody>
  </table>
)
