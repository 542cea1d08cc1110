/*
 * Shows the controls that fit a layer's fill and turns their changes into edits for the owner. The
 * fill isn't kept here: a control calls `edits`, the owner gets an event, and the changed layer
 * comes back through `owner.shown`, from which the next render derives the type, colour and
 * gradient. A gradient brings up the preview, the stops and the placement, a solid fill its colour
 * and opacity, and no fill just the choice of type.
 */
import { useEffect, useId, useLayoutEffect, useState } from 'react';
import { useStore } from 'zustand';
import type { LayerGradient } from '#animation/document';
import { listen, normalizeHexColor, translate } from '#platform';
import { ColorField, SelectField } from '#platform/ui';
import { colorAlpha, colorWithAlpha } from './colorAlpha';
import { createFillEdits, type FillOwner } from './createFillEdits';
import type { FillType } from './FillEditEvent';
import { FillNumberField } from './FillNumberField';
import { fillOfType, fillTypeOf, fillWithGradient } from './fillOfType';
import styles from './GradientEditor.module.css';
import { GradientPlacement } from './GradientPlacement';
import { GradientPreview } from './GradientPreview';
import { GradientStops } from './GradientStops';

/** What a layer is filled with. Every change is a step of an edit; there is one editor for each layer (by a React `key`). */
export function GradientEditor({ owner }: { owner: FillOwner }) {
  const id = useId();
  // Only the first result of the initializer is kept, so these edits stay bound to the first
  // `owner`, while `useStore` below would follow a new one.
  const [edits] = useState(() => createFillEdits(id, owner));
  // The cleanup that `start` returns also cancels an open edit, so an editor that goes away in the
  // middle of a change takes it back.
  useLayoutEffect(() => edits.start(), [edits]);
  // The edit is closed here without a "cancel" event to the owner, unlike with Escape.
  useEffect(() => listen(window, { 'brindlarc-fill-cancel': () => void edits.drop() }), [edits]);
  const layer = useStore(owner.shown);

  const { fill, fillGradient: gradient } = layer;
  // It is also the key of `GradientStops`: between linear and radial the list is mounted anew and
  // its first stop is chosen again.
  const type = fillTypeOf(layer);
  // The alpha is left to the opacity field: "#ff000080" shows as "#ff0000" and 50 %.
  const color = normalizeHexColor(fill);

  const changeGradient = (next: LayerGradient, control?: string) => edits.apply(fillWithGradient(fill, next), control);

  // Escape cancels in the capture phase, before the focused field handles the key. The bubbling
  // handler then keeps it from handlers further out.
  return (
    <fieldset
      className={styles.editor}
      aria-label={translate('Заливка слоя')}
      disabled={layer.locked}
      onKeyDownCapture={({ key }) => key === 'Escape' && edits.cancel()}
      onKeyDown={(event) => event.key === 'Escape' && event.stopPropagation()}
      onPointerCancel={edits.cancel}
    >
      <SelectField
        aria-label={translate('Тип заливки')}
        options={fillTypes.map((option) => ({ id: option.id, name: translate(option.name) }))}
        value={type}
        onChange={(next) => edits.changeType(type, next, () => fillOfType(layer, next))}
      />
      {gradient ? (
        <>
          <GradientPreview gradient={gradient} layer={layer} />
          <GradientStops key={type} gradient={gradient} edits={edits} onChange={changeGradient} />
          <GradientPlacement gradient={gradient} layer={layer} edits={edits} onChange={changeGradient} />
        </>
      ) : (
        type === 'solid' && (
          <div className={styles.color}>
            <ColorField
              label={translate('Цвет заливки')}
              value={color}
              onStart={() => edits.begin('solid-color')}
              onPreview={(picked) => edits.apply({ fill: colorWithAlpha(picked, colorAlpha(fill)) }, 'solid-color')}
              onDone={edits.commit}
            />
            <FillNumberField
              edits={edits}
              control="solid-opacity"
              label="Непрозрачность заливки %"
              unit="%"
              // The colour keeps it in steps of 1 / 255.
              value={Math.round(colorAlpha(fill) * 100)}
              min={0}
              max={100}
              onChange={(opacity) => edits.apply({ fill: colorWithAlpha(fill, opacity / 100) }, 'solid-opacity')}
            />
          </div>
        )
      )}
    </fieldset>
  );
}

/**
 * The order is that of the list. The names are translated at each render, not here.
 */
const fillTypes: readonly { id: FillType; name: string }[] = [
  { id: 'solid', name: 'Сплошной цвет' },
  { id: 'linear', name: 'Линейный градиент' },
  { id: 'radial', name: 'Радиальный градиент' },
  { id: 'none', name: 'Без заливки' },
];
