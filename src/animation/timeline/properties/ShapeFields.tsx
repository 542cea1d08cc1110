/*
 * Adds fields for corner rounding and the number of sides while a shape's size or stroke is
 * edited. The two take different ways: the radius is an animatable property, read at the playhead
 * and sent through `onValue`, while the sides are a plain field of the layer without keys, sent
 * through `onShapeValue`.
 */
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { type AnimatableProperty, type Layer, propertyValueAt } from '#animation/document';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { LiveNumberField } from '../numbers/LiveNumberField';
import { useAtTime, useTimeline } from '../panel/useTimeline';
import styles from './PropertyWorkspace.module.css';

interface ShapeFieldsProps {
  layer: Layer;
  property: AnimatableProperty;
  isLocked: boolean;
}

/** What else makes a shape's form, beside its size and stroke. */
export function ShapeFields({ layer, property, isLocked }: ShapeFieldsProps) {
  const { core, modes } = useTimeline();
  // Both values are read before the early return, even if they are not needed then: React requires
  // the same hooks at each draw, and the property can change while this stays mounted.
  const cornerRadius = useAtTime((time) => propertyValueAt(layer, 'cornerRadius', time));
  const shorterSide = useAtTime((time) =>
    Math.min(propertyValueAt(layer, 'width', time), propertyValueAt(layer, 'height', time)),
  );
  // Compositions, images and SVG layers get no such fields, whatever their `kind` says.
  if (!formProperties.includes(property) || layer.compositionId || layer.image || layer.svg) return null;
  const hasSides = layer.kind === 'polygon' || layer.kind === 'star';
  // A rectangle's corners meet at half its shorter side, so 200 by 80 allows 40. The limit follows
  // animated sides, as they are read at the playhead. The other kinds have a fixed limit.
  const greatestRadius = layer.kind === 'rectangle' ? shorterSide / 2 : 16384;
  return (
    <div className={styles.fields}>
      {layer.kind !== 'ellipse' && (
        <LiveNumberField
          label={translate('Скругление фигуры')}
          icon={
            <Button
              kind="quiet"
              className={styles.corner}
              aria-label={translate('Скругление')}
              icon={<DiamondIcon weight={layer.tracks.cornerRadius?.length ? 'fill' : 'regular'} />}
              onClick={() => modes.openProperty(layer.id, 'cornerRadius')}
            >
              <span>{translate('Скругление')}</span>
              <span>R</span>
            </Button>
          }
          value={cornerRadius}
          min={0}
          max={greatestRadius}
          disabled={isLocked}
          onCommit={(value) => core.input.onValue(layer.id, 'cornerRadius', value)}
        />
      )}
      {hasSides && (
        <LiveNumberField
          label={translate('Стороны фигуры')}
          caption={translate('Стороны / лучи')}
          value={layer.sides}
          min={3}
          max={64}
          disabled={isLocked}
          onCommit={(value) => core.input.onShapeValue(layer.id, 'sides', Math.round(value))}
        />
      )}
    </div>
  );
}

/**
 * `cornerRadius` is left out, so opening it with the button above hides these fields; the
 * workspace then shows it in a value field of its own.
 */
const formProperties: readonly AnimatableProperty[] = ['width', 'height', 'strokeWidth'];
