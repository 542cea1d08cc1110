/*
 * Lists a layer's effects, each with a row for the effect and a button for every parameter that
 * shows its value at the playhead. A press on a row or a value picks a parameter through
 * `effectKeys.pick`; nothing is edited in the value buttons themselves. Adding an effect is left
 * to the timeline's owner, which is told the layer's id.
 */
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import {
  type EffectParameterDefinition,
  effectParamsAt,
  getEffectDefinition,
  type Layer,
  type LayerEffect,
  maxEffectsPerLayer,
} from '#animation/document';
import { translate } from '#platform';
import { Button, classNames, passFocusOn } from '#platform/ui';
import { useAtTime, useOwner, useTimeline } from '../../panel/useTimeline';
import { effectLabel } from '../catalogue/findInCatalogue';
import { EffectRow } from '../EffectRow';
import { keepLayer } from '../keepLayer';
import { openingParameterOf } from '../openingParameterOf';
import styles from './EffectList.module.css';

/** The layer's effects with their values; a press on a value opens its editor. */
export function EffectList({ layer }: { layer: Layer }) {
  const { effectKeys } = useTimeline();
  // The owner may have no way to add effects; the button is then left out altogether. Where it
  // exists, it is disabled on a locked layer and once the layer holds `maxEffectsPerLayer`
  // effects.
  const onAddEffect = useOwner((input) => input.onAddEffect);
  const edited = effectKeys.edited(layer);
  const { effects, isLocked } = edited;
  return (
    <section className={styles.list} aria-label={translate('Эффекты слоя: {v0}', { v0: layer.name })} {...keepLayer}>
      {!effects.length && <p className={styles.note}>{translate('На этом слое пока нет эффектов')}</p>}
      <ol>
        {effects.map((effect) => {
          const { parameters } = getEffectDefinition(effect.type);
          // Binds the layer and the effect, so a caller names only the parameter. The row as a
          // whole passes the one from `openingParameterOf`, which prefers a parameter with keys,
          // and each value button passes its own.
          const pick = (key: string) => effectKeys.pick(layer.id, effect.id, key);
          return (
            <li key={effect.id} ref={passFocusOn}>
              <EffectRow
                isInTimeline
                edited={edited}
                effect={effect}
                onSelect={() => pick(openingParameterOf(effect).key)}
                onCopy={() => effectKeys.copyEffect(effect)}
              />
              <fieldset
                className={styles.values}
                aria-label={translate('Параметры: {v0}', { v0: translate(effectLabel(effect.type)) })}
              >
                {parameters.map((parameter) => (
                  <ParameterValue
                    key={parameter.key}
                    effect={effect}
                    parameter={parameter}
                    onPick={() => pick(parameter.key)}
                  />
                ))}
              </fieldset>
            </li>
          );
        })}
      </ol>
      {onAddEffect && (
        <Button
          icon={<PlusIcon />}
          aria-label={translate('Добавить эффект на слой: {v0}', { v0: layer.name })}
          disabled={isLocked || effects.length >= maxEffectsPerLayer}
          onClick={() => onAddEffect(layer.id)}
        >
          {translate('Добавить эффект')}
        </Button>
      )}
    </section>
  );
}

interface ParameterValueProps {
  effect: LayerEffect;
  parameter: EffectParameterDefinition;
  onPick(): void;
}

/**
 * One parameter as a button: a colour shows a swatch, and a number shows a diamond and its value.
 * The value comes from the effect at the current time, so it moves with the playhead even where
 * the effect itself is unchanged.
 */
function ParameterValue({ effect, parameter, onPick }: ParameterValueProps) {
  const value = useAtTime((time) => effectParamsAt(effect, time).params[parameter.key]);
  // A track that is present fills the diamond, whether or not the playhead is on one of its keys.
  const isKeyed = effect.tracks[parameter.key] !== undefined;
  const label = translate(parameter.label);
  // The inner rounding gives text with two decimals and the outer `Number` drops trailing zeros:
  // 12.5 becomes "12.50" and then 12.5, and 3.14159 becomes 3.14. A number never gives empty text,
  // not even 0, because the space before the unit is part of it. A colour gives empty text, so the
  // spoken label falls back to the raw value and the swatch stands in for it on screen.
  const shown = parameter.kind === 'number' ? `${Number(Number(value).toFixed(2))} ${parameter.unit}` : '';
  return (
    <button
      type="button"
      className={styles.value}
      aria-label={translate('Выбрать эффект: {v0}, {v1}, {v2}', {
        v0: translate(effectLabel(effect.type)),
        v1: label,
        v2: shown || String(value),
      })}
      onClick={onPick}
    >
      {parameter.kind === 'color' ? (
        <span className={styles.swatch} style={{ background: String(value) }} />
      ) : (
        <DiamondIcon weight={isKeyed ? 'fill' : 'regular'} className={classNames(isKeyed && styles.keyed)} />
      )}
      {label} <b>{shown}</b>
    </button>
  );
}
