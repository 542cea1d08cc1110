/*
 * Lists a field for each parameter in the effect's definition, next to two buttons that hand the
 * parent the name of another view. Touching a field makes its parameter the picked one in the
 * timeline's store, and that choice comes back through `picked` on a later render, where it marks
 * the field and decides what the curve button may do. The values themselves are written through
 * `edited`, which puts them at the playhead.
 */
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { getEffectDefinition } from '#animation/document';
import { translate } from '#platform';
import { classNames, IconButton } from '#platform/ui';
import { CurveGlyph } from '../../curves/CurveGlyph';
import { useOwner, useTimeline } from '../../panel/useTimeline';
import { EffectColorField } from '../parameters/EffectColorField';
import { NumberParameterRow } from '../parameters/NumberParameterRow';
import type { PickedParameter } from './createEffectKeys';
import styles from './EffectParameters.module.css';
import type { EffectView } from './EffectsWorkspace';

interface EffectParametersProps {
  picked: PickedParameter;
  onView(view: EffectView): void;
}

/** All values of an effect. The one that somebody touches shows its keys in the tracks. */
export function EffectParameters({ picked, onView }: EffectParametersProps) {
  // Taken from the timeline and not from props, so the fields here and the keys in the tracks
  // share one choice of parameter.
  const { effectKeys } = useTimeline();
  // Without a handler for the graph's changes the owner couldn't store a curve, so the button
  // stays disabled, as it does for a colour.
  const canEditCurve = useOwner(({ onEffectGraphTrackChange }) => !!onEffectGraphTrackChange);
  const { layer, effect, parameter } = picked;
  const edited = effectKeys.edited(layer);
  return (
    <section className={styles.editor} aria-label={translate('Параметры активного эффекта')}>
      <div className={styles.rail}>
        <IconButton
          label={translate('Кривая эффекта')}
          disabled={parameter.kind === 'color' || !canEditCurve}
          onClick={() => onView('graph')}
        >
          <CurveGlyph path="M5 17C16 17 14 3 25 3" />
        </IconButton>
        <IconButton label={translate('Управление ключом эффекта')} onClick={() => onView('key')}>
          <SlidersHorizontalIcon />
        </IconButton>
      </div>
      <div className={styles.parameters}>
        {!effect.enabled && <p className={styles.note}>{translate('Эффект выключен')}</p>}
        {getEffectDefinition(effect.type).parameters.map((each) => {
          // Focus and press both call this for a single touch. The second call changes nothing,
          // because `pick` compares effect and parameter with the store before it writes.
          const pick = () => effectKeys.pick(layer.id, effect.id, each.key);
          return (
            <fieldset
              key={each.key}
              aria-label={translate(each.label)}
              className={classNames(styles.parameter, each.key === parameter.key && styles.picked)}
              onFocus={pick}
              // A finger doesn't give the focus to a slider everywhere.
              onPointerDown={pick}
            >
              {each.kind === 'color' ? (
                <EffectColorField edited={edited} effect={effect} parameter={each} />
              ) : (
                <NumberParameterRow edited={edited} effect={effect} parameter={each} hasKeysLeft />
              )}
            </fieldset>
          );
        })}
      </div>
    </section>
  );
}
