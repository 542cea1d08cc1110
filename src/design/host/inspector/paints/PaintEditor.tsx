import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { ImageIcon } from '@phosphor-icons/react/dist/csr/Image';
import { type ReactNode, useState } from 'react';
import { colorToHex, isGradientPaintType, type Paint } from '#design/scene';
import { translate } from '#platform';
import { ColorField, IconButton, SelectField } from '#platform/ui';
import type { EntryChange } from '../fields/inspectList';
import { partOf, type ValueEdit } from '../fields/ValueEdit';
import { sharedValue } from '../sharedValue';
import { translated } from '../translated';
import { GradientFields } from './GradientFields';
import { withHex } from './newSolidPaint';
import styles from './PaintEditor.module.css';
import { PaintRow } from './PaintRow';
import { paintSwatch } from './paintSwatch';
import { paintTypeChange, paintTypes } from './paintTypes';

interface PaintEditorProps {
  label: string;
  /** The first of the layers. What is open closes when it is another one. */
  layerId: string;
  /** The same one of several layers: they differ at most in colour, opacity and whether they show. */
  paints: readonly Paint[];
  edit: ValueEdit<EntryChange<Paint>>;
  onRemove(): void;
  /** Is there while a gradient is open. */
  gradientHandles?: ReactNode;
  /** Chooses one that a plain colour follows. */
  variable?: ReactNode;
  /** Selected letters show plain colours alone, so that one stays one. */
  isForLetters?: boolean;
}

/** A fill or stroke in one line; what the line has no room for opens below it. */
export function PaintEditor({
  label,
  layerId,
  paints,
  edit,
  onRemove,
  gradientHandles,
  variable,
  isForLetters = false,
}: PaintEditorProps) {
  const [openedLayerId, setOpened] = useState<string | null>(null);
  const [paint] = paints;
  const { type } = paint;
  const hasTypes = !isForLetters || type !== 'SOLID';
  const isOpen = hasTypes && openedLayerId === layerId;
  // So that it doesn't open again by itself when somebody comes back.
  if (openedLayerId && !isOpen) setOpened(null);
  const isVisible = paints.some(({ visible }) => visible);
  const known = paintTypes.find(({ id }) => id === type);
  const toggle = { 'aria-expanded': isOpen, onClick: () => setOpened(isOpen ? null : layerId) };
  const picked = partOf(edit, (hex: string) => ({ color }: Paint) => ({ color: withHex(color, hex) }));
  return (
    <PaintRow
      label={label}
      isVisible={isVisible}
      opacity={sharedValue(paints, ({ opacity }) => opacity)}
      opacityEdit={partOf(edit, (opacity) => ({ opacity }))}
      onToggle={() => edit.set({ visible: !isVisible })}
      onRemove={onRemove}
      value={
        type === 'SOLID' ? (
          <>
            <ColorField
              label={translate('Цвет')}
              className={styles.color}
              value={sharedValue(paints, ({ color }) => colorToHex(color))}
              placeholder={translate('Разные')}
              onPreview={picked.show}
              onDone={picked.finish}
            />
            {hasTypes && (
              <IconButton label={translate('Тип заливки')} className={styles.caret} {...toggle}>
                <CaretDownIcon />
              </IconButton>
            )}
          </>
        ) : (
          <button type="button" className={styles.name} {...toggle}>
            {known ? (
              <span className={styles.swatch} style={{ background: paintSwatch(paint) }} />
            ) : (
              <ImageIcon size={16} />
            )}
            <span>{translate(known?.name ?? (type === 'IMAGE' ? 'Изображение' : 'Импортированная заливка'))}</span>
          </button>
        )
      }
    >
      {type === 'SOLID' && variable}
      {isOpen &&
        (known ? (
          <SelectField
            aria-label={translate('Тип заливки')}
            options={translated(paintTypes)}
            value={known.id}
            onChange={(next) => edit.set((each) => paintTypeChange(each, next))}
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
