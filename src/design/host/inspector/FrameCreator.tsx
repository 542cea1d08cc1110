/*
 * A form that asks for a new frame, either of the typed width and height or of a preset size. It
 * makes nothing itself: both ways end in `onCreate` with a translated name and a size in numbers.
 * The typed sides are checked on every render, and the submit button follows that check.
 */
import { type FormEvent, useState } from 'react';
import type { Size } from '#design/scene';
import { translate } from '#platform';
import { Button, TextField } from '#platform/ui';
import styles from './Inspector.module.css';

export interface FrameRequest extends Size {
  name: string;
}

/** Makes a frame of a typed size, or one of the usual ones. */
export function FrameCreator({ onCreate }: { onCreate(frame: FrameRequest): void }) {
  // Kept as text, so that a field can be empty or half typed; `create` turns it into a number.
  const [width, setWidth] = useState('512');
  const [height, setHeight] = useState('512');
  // An empty field counts as 0 and other words as NaN, and neither is at least 1. A side of 16384
  // passes, 16385 doesn't.
  const isValid = [width, height].every((text) => Number(text) >= 1 && Number(text) <= largestSide);

  function create(event: FormEvent): void {
    // Otherwise the browser would send the form and load the page anew.
    event.preventDefault();
    if (isValid) onCreate({ name: translate('Фрейм'), width: Number(width), height: Number(height) });
  }

  // With `noValidate` the browser doesn't hold back the form by these limits; `isValid` does.
  const side = { type: 'number', min: 1, max: largestSide, step: 1, required: true } as const;
  return (
    <form noValidate aria-label={translate('Создать фрейм')} className={styles.inspector} onSubmit={create}>
      <h3 className={styles.count}>{translate('Новый фрейм')}</h3>
      <p className={styles.note}>
        {translate(
          'Создайте рабочую область, затем добавляйте в неё фигуры и текст. Можно также протянуть фрейм на холсте инструментом F.',
        )}
      </p>
      <div className={styles.pair}>
        <TextField
          label={translate('Ширина')}
          aria-label={translate('Ширина фрейма')}
          value={width}
          onChange={({ target }) => setWidth(target.value)}
          {...side}
        />
        <TextField
          label={translate('Высота')}
          aria-label={translate('Высота фрейма')}
          value={height}
          onChange={({ target }) => setHeight(target.value)}
          {...side}
        />
      </div>
      <Button type="submit" disabled={!isValid}>
        {translate('Создать фрейм')}
      </Button>
      <fieldset aria-label={translate('Готовые размеры фрейма')} className={styles.presets}>
        {frameSizePresets.map((preset) => (
          <Button key={preset.name} onClick={() => onCreate({ ...preset, name: translate(preset.name) })}>
            {translate(preset.name)}
            <small>{`${preset.width} × ${preset.height}`}</small>
          </Button>
        ))}
      </fieldset>
    </form>
  );
}

const largestSide = 16_384;

/**
 * The names are keys for `translate`, used for the button and for the frame it makes. Sizes here
 * go to `onCreate` without the check of the typed ones, so they have to keep within `largestSide`
 * themselves.
 */
const frameSizePresets: readonly FrameRequest[] = [
  { name: 'Квадрат', width: 512, height: 512 },
  { name: 'Вертикальный', width: 1080, height: 1920 },
  { name: 'Экран', width: 1440, height: 900 },
];
