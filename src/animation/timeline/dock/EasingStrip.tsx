import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import { easingPresets } from '#animation/document';
import { translate } from '#platform';
import { CurveGlyph } from '../curves/CurveGlyph';
import { type EasingCurve, easingCurveOf } from '../curves/EasingCurve';
import { PlotTool } from '../curves/PlotLayout';
import styles from './EasingStrip.module.css';
import { matchingPreset } from './matchingPreset';

interface EasingStripProps {
  /** What counts at the playhead; nothing while there are no keys. */
  curve: EasingCurve | undefined;
  /** Holding the value until the next key says nothing where the last one was reached. */
  canHold: boolean;
  isDisabled: boolean;
  onEase(curve: EasingCurve): void;
  onOpenGraph(): void;
}

/** Ready-made curves in a row that can be scrolled. */
export function EasingStrip({ curve, canHold, isDisabled, onEase, onOpenGraph }: EasingStripProps) {
  const chosen = curve && matchingPreset(curve);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a field set belongs to a form
    <div role="group" aria-label={translate('Кривая движения')} className={styles.strip}>
      {easingPresets.map((preset) => (
        <PlotTool
          key={preset.id}
          label={translate(preset.label)}
          icon={<CurveGlyph path={preset.path} />}
          aria-pressed={preset === chosen}
          disabled={isDisabled || !curve || (preset.easing === 'hold' && !canHold)}
          onClick={() => onEase(easingCurveOf(preset))}
        />
      ))}
      <PlotTool
        label={translate('Редактор кривых')}
        icon={<BezierCurveIcon size={20} />}
        disabled={isDisabled}
        onClick={onOpenGraph}
      />
    </div>
  );
}
