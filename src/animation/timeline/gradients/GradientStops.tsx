/*
 * Lists a gradient's stops and edits the chosen one: its colour, opacity and position. The only
 * state is the index of that stop. The functions of `StopChange` return a new gradient together
 * with the index to choose next, since sorting can move a stop; `change` stores the index and
 * hands the gradient on.
 */
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { useState } from 'react';
import type { GradientStop, LayerGradient } from '#animation/document';
import { normalizeHexColor, translate } from '#platform';
import { ColorField, IconButton, SelectField } from '#platform/ui';
import { HeldSlider } from '../numbers/HeldSlider';
import type { FillEdits } from './createFillEdits';
import { FillNumberField } from './FillNumberField';
import styles from './GradientEditor.module.css';
import {
  addGradientStop,
  maxGradientStops,
  removeGradientStop,
  type StopChange,
  updateGradientStop,
} from './StopChange';
import { stopOpacity } from './sampleGradientAt';

/**
 * What the parts of the editor share: `edits` opens and closes an edit, and `onChange` brings the
 * gradient that it shows.
 */
export interface GradientPartProps {
  gradient: LayerGradient;
  edits: FillEdits;
  /** Without a control the change is an edit of its own. */
  onChange(gradient: LayerGradient, control?: string): void;
}

/** The colours of a gradient, of which one is edited. */
export function GradientStops({ gradient, edits, onChange }: GradientPartProps) {
  const { stops } = gradient;
  const [chosen, setChosen] = useState(0);
  // The gradient can lose stops from outside while the index stays: 4 with three stops left
  // becomes 2, the last one.
  const index = Math.min(chosen, stops.length - 1);
  const stop = stops[index];

  // A stop dragged past its neighbour gets another index. Without following it, the next step of
  // the drag would move the neighbour.
  function change(changed: StopChange, control?: string) {
    setChosen(changed.index);
    onChange(changed.gradient, control);
  }
  // The control is required here, so these changes join an open edit; adding and removing a stop
  // go without one.
  const update = (changes: Partial<GradientStop>, control: string) =>
    change(updateGradientStop(gradient, index, changes), control);

  // The buttons stop at the same limits as the functions behind them, 64 stops and 2. Fields and
  // slider work in percent, a stop in shares: 37.5 becomes 0.375.
  return (
    <>
      <div className={styles.stops}>
        <SelectField
          aria-label={translate('Точка градиента')}
          options={stops.map(({ offset }, id) => ({
            id,
            name: `${translate('Точка {v0}', { v0: id + 1 })} · ${Math.round(offset * 100)}%`,
          }))}
          value={index}
          onChange={(id) => {
            // The controls have the same names for all stops. Without this commit, changes of the
            // old and the new stop could end up in one edit.
            edits.commit();
            setChosen(id);
          }}
        />
        <IconButton
          label={translate('Добавить точку градиента')}
          disabled={stops.length >= maxGradientStops}
          onClick={() => change(addGradientStop(gradient))}
        >
          <PlusIcon />
        </IconButton>
        <IconButton
          label={translate('Удалить точку градиента')}
          disabled={stops.length <= 2}
          onClick={() => change(removeGradientStop(gradient, index))}
        >
          <MinusIcon />
        </IconButton>
      </div>
      <div className={styles.color}>
        <ColorField
          label={translate('Цвет точки градиента')}
          value={normalizeHexColor(stop.color)}
          onStart={() => edits.begin('stop-color')}
          onPreview={(color) => update({ color }, 'stop-color')}
          onDone={edits.commit}
        />
        <FillNumberField
          edits={edits}
          control="stop-opacity"
          label="Непрозрачность точки %"
          unit="%"
          value={stopOpacity(stop) * 100}
          min={0}
          max={100}
          onChange={(opacity) => update({ opacity: opacity / 100 }, 'stop-opacity')}
        />
      </div>
      <div className={styles.position}>
        <HeldSlider
          aria-label={translate('Положение точки градиента')}
          min={0}
          max={100}
          step={0.1}
          value={stop.offset * 100}
          formatValue={(value) => String(Math.round(value))}
          onEdit={() => (phase, value) => {
            // A cancelled drag must not send its value; the owner takes the whole edit back.
            if (phase === 'cancel') edits.cancel();
            else update({ offset: value / 100 }, 'stop-slider');
            // The last value is applied first, because a commit carries no fill and closes the
            // edit.
            if (phase === 'commit') edits.commit();
          }}
        />
        <FillNumberField
          edits={edits}
          control="stop-position"
          label="Позиция точки %"
          unit="%"
          value={stop.offset * 100}
          min={0}
          max={100}
          step={0.1}
          onChange={(position) => update({ offset: position / 100 }, 'stop-position')}
        />
      </div>
    </>
  );
}
