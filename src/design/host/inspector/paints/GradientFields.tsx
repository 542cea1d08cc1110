import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import {
  colorToHex,
  type GradientParameters,
  type GradientStop,
  getGradientParameters,
  type Paint,
  setGradientParameters,
} from '#design/scene';
import { translate } from '#platform';
import { Button, ColorField, IconButton } from '#platform/ui';
import { PropertyNumber } from '../fields/PropertyNumber';
import { partOf, type ValueEdit } from '../fields/ValueEdit';
import styles from '../Inspector.module.css';
import { withHex } from './newSolidPaint';
import paintStyles from './PaintEditor.module.css';

/** The colours of a gradient, and how it lies on its layer. */
export function GradientFields({ paint, edit }: { paint: Paint; edit: ValueEdit<Partial<Paint>> }) {
  const stops = paint.gradientStops ?? [];
  const stopsEdit = partOf(edit, (next: readonly GradientStop[]) => ({ gradientStops: inOrder(next) }));
  const parameters = getGradientParameters(paint);
  const placement = (name: keyof GradientParameters, unit: number) =>
    partOf(edit, (value: number) => ({
      gradientTransform: setGradientParameters(paint, { [name]: value / unit }),
    }));

  return (
    <>
      {stops.map((stop, k) => {
        const stopEdit = partOf(stopsEdit, (changes: Partial<GradientStop>) => stops.with(k, { ...stop, ...changes }));
        const { color, position } = stop;
        const picked = partOf(stopEdit, (hex: string) => ({ color: withHex(color, hex) }));
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a stop is its place
          <div key={k} className={paintStyles.stop}>
            <PropertyNumber
              label={translate('Позиция %')}
              caption=""
              unit="%"
              value={position * 100}
              min={0}
              max={100}
              edit={partOf(stopEdit, (percent) => ({ position: percent / 100 }))}
            />
            <ColorField
              label={translate('Цвет точки градиента')}
              value={colorToHex(color)}
              onPreview={picked.show}
              onDone={picked.finish}
            />
            <PropertyNumber
              label={translate('Альфа %')}
              caption=""
              unit="%"
              value={color.a * 100}
              min={0}
              max={100}
              edit={partOf(stopEdit, (percent) => ({ color: { ...color, a: percent / 100 } }))}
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
        <PropertyNumber
          label={translate('Угол градиента')}
          caption={translate('Поворот')}
          unit="°"
          value={parameters.angle}
          min={-360}
          max={360}
          edit={placement('angle', 1)}
        />
        <PropertyNumber
          label={translate('Размер градиента %')}
          caption={translate('Размер')}
          unit="%"
          value={parameters.scale * 100}
          min={1}
          max={1000}
          edit={placement('scale', 100)}
        />
        <PropertyNumber
          label={translate('Центр градиента X %')}
          caption={translate('Центр X')}
          unit="%"
          value={parameters.centerX * 100}
          min={-1000}
          max={1000}
          edit={placement('centerX', 100)}
        />
        <PropertyNumber
          label={translate('Центр градиента Y %')}
          caption={translate('Центр Y')}
          unit="%"
          value={parameters.centerY * 100}
          min={-1000}
          max={1000}
          edit={placement('centerY', 100)}
        />
      </div>
    </>
  );
}

function inOrder(stops: readonly GradientStop[]): GradientStop[] {
  return stops.toSorted((a, b) => a.position - b.position);
}
