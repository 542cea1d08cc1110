/*
 * Shows two alignment fields as a grid of nine radio inputs and writes them back when one is
 * picked. The places are described by x and y on screen; the direction of the layout decides which
 * of these is the primary axis, both when reading and when writing.
 */
import { useId } from 'react';
import type { DesignNode } from '#design/scene';
import { translate } from '#platform';
import type { InspectedLayers } from '../InspectedLayers';
import styles from './AlignDots.module.css';

/** Both alignments of an auto layout as one place among nine. What fills an axis shows in all three places along it. */
export function AlignDots({ layers: { node, shared, fields } }: { layers: InspectedLayers }) {
  // Radio inputs exclude each other by name, so each rendered grid needs a name of its own.
  const group = useId();
  const isColumn = node.layoutMode === 'VERTICAL';
  const primaryAxisAlign = shared((each) => each.primaryAxisAlign);
  const counterAxisAlign = shared((each) => each.counterAxisAlign);
  return (
    <div role="radiogroup" aria-label={translate('Выравнивание')} className={styles.dots} data-column={isColumn}>
      {places.map(({ name, x, y }) => {
        // In a column the primary axis runs down: top right, x MAX and y MIN, becomes primary MIN
        // and counter MAX.
        const [primary, counter] = isColumn ? [y, x] : [x, y];
        // Several places can be on, but one at most is checked. In a row with SPACE_BETWEEN and
        // CENTER, the three middle places are on and the left one is checked. Picking another then
        // changes the counter axis alone and keeps SPACE_BETWEEN.
        const isOn =
          (primaryAxisAlign === 'SPACE_BETWEEN' || primaryAxisAlign === primary) &&
          (counterAxisAlign === counter ||
            (counter === 'MIN' && counterAxisAlign !== undefined && !isPlace(counterAxisAlign)));
        return (
          <input
            key={name}
            type="radio"
            name={group}
            aria-label={translate(name)}
            title={translate(name)}
            data-on={isOn || undefined}
            checked={isOn && (primaryAxisAlign === primary || primary === 'MIN')}
            onChange={() =>
              fields.set({
                counterAxisAlign: counter,
                ...(primaryAxisAlign !== 'SPACE_BETWEEN' && { primaryAxisAlign: primary }),
              })
            }
          />
        );
      })}
    </div>
  );
}

/**
 * False for values such as STRETCH, which have no dot and are shown at the counter axis's MIN.
 */
function isPlace(align: DesignNode['counterAxisAlign']): boolean {
  return align === 'MIN' || align === 'CENTER' || align === 'MAX';
}

const places = [
  { name: 'Сверху слева', x: 'MIN', y: 'MIN' },
  { name: 'Сверху по центру', x: 'CENTER', y: 'MIN' },
  { name: 'Сверху справа', x: 'MAX', y: 'MIN' },
  { name: 'Слева по центру', x: 'MIN', y: 'CENTER' },
  { name: 'По центру', x: 'CENTER', y: 'CENTER' },
  { name: 'Справа по центру', x: 'MAX', y: 'CENTER' },
  { name: 'Снизу слева', x: 'MIN', y: 'MAX' },
  { name: 'Снизу по центру', x: 'CENTER', y: 'MAX' },
  { name: 'Снизу справа', x: 'MAX', y: 'MAX' },
] as const;
