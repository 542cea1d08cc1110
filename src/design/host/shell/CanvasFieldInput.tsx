/*
 * Lays a text input over the canvas at the place the field gives, passes each change on to the
 * field, and ends with either its commit or its cancel. The calls that typing, blur and keys cause
 * run through `act`.
 */
import { useEffect, useRef } from 'react';
import { isForInputMethod } from '#basics';
import type { CanvasField } from '#design/canvas';
import { translate } from '#platform';
import styles from './CanvasFieldInput.module.css';
import type { DesignShell } from './createDesignShell';

interface CanvasFieldInputProps {
  field: CanvasField;
  act: DesignShell['act'];
  onClose(): void;
}

/** Types a layer's name or a distance where it shows on the canvas. Enter and a press elsewhere keep it, Escape doesn't. */
export function CanvasFieldInput({ field, act, onClose }: CanvasFieldInputProps) {
  const input = useRef<HTMLInputElement>(null);
  const isDone = useRef(false);
  // Ends the field once: a blur that follows Enter or Escape finds `isDone` set, so a cancelled
  // text isn't committed after all.
  const finish = (end: () => void) => {
    if (isDone.current) return;
    isDone.current = true;
    act(end);
    onClose();
  };
  useEffect(() => {
    isDone.current = false;
    input.current?.focus({ preventScroll: true });
    input.current?.select();
    return () => {
      // When the input goes away or gets another field without an end, the old field is cancelled.
      if (!isDone.current) field.cancel();
    };
  }, [field]);
  const { x, y, width } = field.place();

  return (
    <input
      // Another field begins with its own text.
      key={field.text}
      ref={input}
      type="text"
      inputMode={field.kind === 'name' ? 'text' : 'decimal'}
      aria-label={translate(labels[field.kind])}
      className={styles.field}
      style={{ left: x, top: y, minWidth: width }}
      defaultValue={field.text}
      onChange={({ target }) => act(() => field.change(target.value))}
      onBlur={({ target }) => finish(() => field.commit(target.value))}
      onKeyDown={(event) => {
        event.stopPropagation();
        // Enter and Escape that belong to an input method only end its composition, not the field.
        if (isForInputMethod(event.nativeEvent) || (event.key !== 'Enter' && event.key !== 'Escape')) return;
        event.preventDefault();
        const { value } = event.currentTarget;
        finish(event.key === 'Enter' ? () => field.commit(value) : field.cancel);
      }}
    />
  );
}

const labels = { name: 'Название слоя', gap: 'Расстояние', padding: 'Отступ' } as const;
