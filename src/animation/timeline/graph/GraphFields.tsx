/*
 * Shows two number fields for the selected key, or two empty disabled ones while no key is
 * selected. A committed number goes to the graph's edits as a change of either the time or the
 * value, never both.
 */
import type { Keyframe } from '#animation/document';
import { translate } from '#platform';
import { TextField } from '#platform/ui';
import { LiveNumberField } from '../numbers/LiveNumberField';
import styles from './GraphFields.module.css';
import type { GraphViewProps } from './GraphValues';

/** The selected key's time and value, to be typed. */
export function GraphFields({ scene, ...view }: GraphViewProps) {
  const { selected } = scene;
  return (
    <div className={styles.fields}>
      {selected ? (
        // A text that was typed for one key must not go to the next.
        <SelectedKeyFields key={selected.id} selected={selected} {...view} />
      ) : (
        <>
          <TextField label={translate('Время')} aria-label={translate('Время точки графика')} disabled value="" />
          <TextField label={translate('Значение')} aria-label={translate('Значение точки графика')} disabled value="" />
        </>
      )}
    </div>
  );
}

type SelectedKeyFieldsProps = Omit<GraphViewProps, 'scene'> & { selected: Keyframe };

/**
 * Values are multiplied by `scale` for display and divided by it on commit: with a scale of 100, a
 * stored 0.5 reads 50, and a typed 80 is stored as 0.8. Limits and step are scaled alike, and a
 * missing limit is left out, since multiplying undefined would give NaN. One time step is one
 * frame, 0.04 s at 25 fps.
 */
function SelectedKeyFields({ selected, graph, shown, state, unit, scale }: SelectedKeyFieldsProps) {
  const { min, max, step = 0.01 } = shown.bounds;
  // While an edit is open, typing must not change the same track.
  const isLocked = shown.disabled || state.edit !== null;
  return (
    <>
      <LiveNumberField
        caption={translate('Время')}
        label={translate('Время точки графика')}
        unit={translate('с')}
        value={selected.time}
        min={0}
        max={shown.duration}
        step={1 / shown.fps}
        disabled={isLocked}
        onCommit={(time) => graph.edits.setPoint(selected.id, { time })}
      />
      <LiveNumberField
        caption={translate('Значение')}
        label={translate('Значение точки графика')}
        unit={unit}
        value={selected.value * scale}
        {...(min !== undefined && { min: min * scale })}
        {...(max !== undefined && { max: max * scale })}
        step={step * scale}
        disabled={isLocked}
        onCommit={(value) => graph.edits.setPoint(selected.id, { value: value / scale })}
      />
    </>
  );
}
