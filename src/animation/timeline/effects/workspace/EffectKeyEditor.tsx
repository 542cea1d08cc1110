/*
 * Edits the picked parameter of an effect, with a select to go to another parameter of the same
 * effect. A colour gets just its colour field; a number also gets a value field, a key navigator,
 * the key's position and the key actions. The value field works at the playhead, while position
 * and actions work on the selected key, so the two can be at different times. Changes go through
 * `effectKeys`, and a hint below describes the state.
 */
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { getEffectDefinition, isLayerActiveAt } from '#animation/document';
import { translate } from '#platform';
import { IconButton, SelectField } from '#platform/ui';
import { keyNear } from '../../keys/keyNear';
import { useAtTime, useOwner, useTimeline } from '../../panel/useTimeline';
import styles from '../../properties/KeyEditor.module.css';
import { KeyPosition } from '../../properties/KeyPosition';
import { EffectColorField } from '../parameters/EffectColorField';
import type { PickedParameter } from './createEffectKeys';
import { EffectKeyActions } from './EffectKeyActions';
import { EffectKeyNavigator } from './EffectKeyNavigator';
import { EffectKeyValue } from './EffectKeyValue';
import type { EffectView } from './EffectsWorkspace';
import { effectKeyStatus } from './effectKeyStatus';

interface EffectKeyEditorProps {
  picked: PickedParameter;
  onView(view: EffectView): void;
}

/** The selected key of an effect's parameter, or the one at the playhead: its value, its time, and copies of it. */
export function EffectKeyEditor({ picked, onView }: EffectKeyEditorProps) {
  const { effectKeys } = useTimeline();
  // Without a handler for graph changes `onCurve` is not passed on, which disables the curve
  // button.
  const canEditCurve = useOwner(({ onEffectGraphTrackChange }) => !!onEffectGraphTrackChange);
  const { layer, effect, parameter, track } = picked;
  const edited = effectKeys.edited(layer);
  // Gives the id only; the key is looked up in the current track, so its time is up to date after
  // a move.
  const keyHere = useAtTime((time) => keyNear(track, time, edited.fps)?.id);
  const isVisibleNow = useAtTime((time) => isLayerActiveAt(layer, time));
  // A selected key wins over the one at the playhead. With key A selected at 1 s and the playhead
  // on key B at 2 s, position and actions are those of A. If the selected id is no longer in the
  // track, the result is undefined and the playhead's key does not step in. `KeyPosition` has this
  // id as its React `key`, so it starts afresh for another key.
  const key = track.find(({ id }) => id === (picked.keyId ?? keyHere));
  return (
    <section className={styles.editor} aria-label={translate('Параметры активного эффекта')}>
      <div className={styles.row}>
        <IconButton label={translate('Вернуться к параметрам эффекта')} onClick={() => onView('parameters')}>
          <SlidersHorizontalIcon />
        </IconButton>
        <SelectField
          aria-label={translate('Активный параметр эффекта')}
          className={styles.wide}
          options={getEffectDefinition(effect.type).parameters.map((each) => ({
            id: each.key,
            name: translate(each.label),
          }))}
          value={parameter.key}
          onChange={(id) => effectKeys.pick(layer.id, effect.id, id)}
        />
        {parameter.kind === 'color' ? (
          <EffectColorField edited={edited} effect={effect} parameter={parameter} className={styles.wide} />
        ) : (
          <>
            <EffectKeyValue edited={edited} effect={effect} parameter={parameter} />
            <EffectKeyNavigator picked={picked} />
          </>
        )}
      </div>
      {parameter.kind === 'number' && (
        <>
          <KeyPosition
            key={key?.id}
            isOfEffect
            time={key?.time}
            hasKeys={track.length > 0}
            isLocked={edited.isLocked}
            onMove={(time) => key && effectKeys.moveTo(key, time)}
          />
          <EffectKeyActions picked={picked} target={key} {...(canEditCurve && { onCurve: () => onView('graph') })} />
        </>
      )}
      <p className={styles.hint}>{translate(effectKeyStatus(picked, key, isVisibleNow))}</p>
    </section>
  );
}
