import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { isForInputMethod } from '#basics';
import { normalizeHexColor } from '../colors/normalizeHexColor';
import styles from './ColorField.module.css';
import { classNames } from './classNames';
import { keepTypedKeys } from './keepTypedKeys';
import { TextField } from './TextField';
import { usePickedColor } from './usePickedColor';

interface ColorFieldProps {
  label: string;
  /** Whether the name shows in the field. */
  isNamed?: boolean;
  /** "#" with six digits; undefined where there are several. */
  value: string | undefined;
  /** Shows where there are several. */
  placeholder?: string;
  disabled?: boolean;
  className?: string;
  onStart?(): void;
  /** Each colour on the way, while the system's picker is open. */
  onPreview(color: string): void;
  /** A colour is picked, or the field left. */
  onDone?(): void;
}

/** A colour, to be picked or typed. */
export function ColorField({
  label,
  isNamed = false,
  value,
  placeholder,
  disabled,
  className,
  onStart,
  onPreview,
  onDone,
}: ColorFieldProps) {
  const picker = useRef<HTMLInputElement>(null);
  const [typed, setTyped] = useState<string>();
  const untyped = value?.toUpperCase() ?? '';
  usePickedColor(picker, onDone);
  return (
    <TextField
      icon={
        <input
          ref={picker}
          type="color"
          aria-label={label}
          className={styles.swatch}
          data-mixed={value === undefined || undefined}
          value={value ?? '#808080'}
          disabled={disabled}
          onFocus={onStart}
          onBlur={onDone}
          // While the picker is open, the keys are its own. Left by Escape, it tells nobody that it is closed.
          onKeyDown={onDone}
          // The browser's closing "change" has no new colour, but React may hand it on, behind `onDone`.
          onChange={({ target, nativeEvent }) => nativeEvent.type === 'input' && onPreview(target.value)}
        />
      }
      {...(isNamed && { label })}
      aria-label={`${label} HEX`}
      className={classNames(styles.field, className)}
      spellCheck={false}
      isReplaced
      maxLength={40}
      disabled={disabled}
      value={typed ?? untyped}
      {...(value === undefined && { placeholder })}
      onFocus={onStart}
      onChange={({ target }) => setTyped(target.value === untyped ? undefined : target.value)}
      onBlur={() => {
        setTyped(undefined);
        const color = typed === undefined ? value : normalizeHexColor(withSign(typed), value ?? '');
        if (color && color.toLowerCase() !== value?.toLowerCase()) onPreview(color.toLowerCase());
        onDone?.();
      }}
      onKeyDown={(event) => {
        keepTypedKeys(event, untyped);
        if (isForInputMethod(event.nativeEvent)) return;
        // The field shows its value again before it is left.
        if (event.key === 'Escape') flushSync(() => setTyped(undefined));
        if (event.key === 'Escape' || event.key === 'Enter') event.currentTarget.blur();
      }}
    />
  );
}

/** Many write the digits alone. What is copied out of a web page is "rgb(…)". */
function withSign(typed: string): string {
  return typed.normalize('NFKC').replace(/^\s*(?=[\da-f]+\s*$)/i, '#');
}
