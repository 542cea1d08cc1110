import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { ImageIcon } from '@phosphor-icons/react/dist/csr/Image';
import { type ReactNode, useState } from 'react';
import { colorToHex, isGradientPaintType, type Paint } from '#design/scene';
import { translate } from '#platform';
import { ColorField, IconButton, SelectField } from '#platform/ui';
import { partOf, type ValueEdit } from '../fields/ValueEdit';
import { translated } from '../translated';
import { GradientFields } from './GradientFields';
import { withHex } from './newSolidPaint';
import styles from './PaintEditor.module.css';
import { PaintRow } from './PaintRow';
import { paintSwatch } from './paintSwatch';
import { paintTypeChange, paintTypes } from './paintTypes';

interface PaintEditorProps {
  label: string;
  paint: Paint;
  edit: ValueEdit<Partial<Paint>>;
  onRemove(): void;
  /** Is there while a gradient is open. */
  gradientHandles?: ReactNode;
}

/** A fill or stroke in one line; what the line has no room for opens below it. */
export function PaintEditor({ label, paint, edit, onRemove, gradientHandles }: PaintEditorProps) {
  const [isOpen, setOpen] = useState(false);
  const { type, color } = paint;
  const known = paintTypes.find(({ id }) => id === type);
  const toggle = { 'aria-expanded': isOpen, onClick: () => setOpen(!isOpen) };
  const picked = partOf(edit, (hex: string) => ({ color: withHex(color, hex) }));
  return (
    <PaintRow
      label={label}
      isVisible={paint.visible}
      opacity={paint.opacity}
      opacityEdit={partOf(edit, (opacity) => ({ opacity }))}
      onToggle={() => edit.set({ visible: !paint.visible })}
      onRemove={onRemove}
      value={
        type === 'SOLID' ? (
          <>
            <ColorField
              label={translate('Цвет')}
              className={styles.color}
              value={colorToHex(color)}
              onPreview={picked.show}
              onDone={picked.finish}
            />
            <IconButton label={translate('Тип заливки')} className={styles.caret} {...toggle}>
              <CaretDownIcon />
            </IconButton>
          </>
        ) : (
          <button type="button" className={styles.name} {...toggle}>
            {known ? (
              <span className={styles.swatch} style={{ background: paintSwatch(paint) }} />
            ) : (
              <ImageIcon size={16} />
            )}
            <span>{translate(known?.name ?? 'Импортированная заливка')}</span>
          </button>
        )
      }
    >
      {isOpen &&
        (known ? (
          <SelectField
            aria-label={translate('Тип заливки')}
            options={translated(paintTypes)}
            value={known.id}
            onChange={(next) => edit.set(paintTypeChange(paint, next))}
          />
        ) : (
          <p className={styles.note}>
            {translate('Импортированная заливка сохранена. Можно изменить прозрачность или добавить ещё одну.')}
          </p>
        ))}
      {isOpen && isGradientPaintType(type) && (
        <>
          {gradientHandles}
          <GradientFields paint={paint} edit={edit} />
        </>
      )}
    </PaintRow>
  );
}
