/*
 * Lists the stops of a gradient with their place, colour and alpha, and below them the angle, size
 * and centre of the whole. Edits of a stop pass through `partOf` in steps: from a field to the
 * changes of one stop, from there to the full list, and from that to a part of the paint. The list
 * is sorted on this way, so the stops come back by position. The placement fields skip the list
 * and write a new `gradientTransform`.
 */
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { type GradientStop, getGradientParameters, type Paint, setGradientParameters } from '#design/scene';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { PropertyNumber } from '../fields/PropertyNumber';
import { PropertyPercent } from '../fields/PropertyPercent';
import { partOf, type ValueEdit } from '../fields/ValueEdit';
import styles from '../Inspector.module.css';
import { ColorAndAlpha } from './ColorAndAlpha';
import paintStyles from './PaintEditor.module.css';

/** The colours of a gradient, and how it lies on its layer. */
export function GradientFields({ paint, edit }: { paint: Paint; edit: ValueEdit<Partial<Paint>> }) {
  // A paint without stops gets no rows here, but still the button that adds one.
  const stops = paint.gradientStops ?? [];
  const stopsEdit = partOf(edit, (next: readonly GradientStop[]) => ({ gradientStops: inOrder(next) }));
  // The fields below show these times their factor and divide what is typed by it: a scale of 1.5
  // reads 150, and a typed 80 goes back as 0.8.
  const parameters = getGradientParameters(paint);

  return (
    <>
      {stops.map((stop, k) => {
        // `with` gives a copy in which only place `k` is new. With stops at 0, 0.5 and 1, moving
        // the first to 0.7 gives 0.7, 0.5, 1, which `inOrder` turns into 0.5, 0.7, 1.
        const stopEdit = partOf(stopsEdit, (changes: Partial<GradientStop>) => stops.with(k, { ...stop, ...changes }));
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a stop is its place
          <div key={k} className={paintStyles.stop}>
            <PropertyPercent
              label={translate('Позиция %')}
              caption=""
              // One that passes its neighbour changes places with it.
              isLive={false}
              value={stop.position}
              edit={partOf(stopEdit, (position) => ({ position }))}
            />
            <ColorAndAlpha
              label={translate('Цвет точки градиента')}
              alphaLabel={translate('Альфа %')}
              colors={[stop.color]}
              edit={partOf(stopEdit, (change) => ({ color: change(stop.color) }))}
            />
            <IconButton
              label={translate('Удалить точку')}
              disabled={stops.length < 3}
              onClick={() => stopsEdit.set(stops.toSpliced(k, 1))}
            >
              <MinusIcon />
            </IconButton>
          </div>
        );
      })}
      <Button icon={<PlusIcon />} onClick={() => stopsEdit.set([...stops, { position: 0.5, color: paint.color }])}>
        {translate('Добавить точку')}
      </Button>
      <div className={styles.pair}>
        {placements.map(({ name, label, caption, unit, factor, min, max }) => (
          <PropertyNumber
            key={name}
            label={translate(label)}
            caption={translate(caption)}
            unit={unit}
            value={parameters[name] * factor}
            min={min}
            max={max}
            edit={partOf(edit, (value) => ({
              gradientTransform: setGradientParameters(paint, { [name]: value / factor }),
            }))}
          />
        ))}
      </div>
    </>
  );
}

/** The fields show a parameter times its `factor`. */
const placements = [
  { name: 'angle', label: 'Угол градиента', caption: 'Поворот', unit: '°', factor: 1, min: -360, max: 360 },
  { name: 'scale', label: 'Размер градиента %', caption: 'Размер', unit: '%', factor: 100, min: 1, max: 1000 },
  { name: 'centerX', label: 'Центр градиента X %', caption: 'Центр X', unit: '%', factor: 100, min: -1000, max: 1000 },
  { name: 'centerY', label: 'Центр градиента Y %', caption: 'Центр Y', unit: '%', factor: 100, min: -1000, max: 1000 },
] as const;

function inOrder(stops: readonly GradientStop[]): GradientStop[] {
  // Sorts a copy, as the list may be the paint's own. Stops at the same position keep their order,
  // so one added at 0.5 lands behind another that is there already.
  return stops.toSorted((a, b) => a.position - b.position);
}
