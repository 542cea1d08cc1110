import { type FocusEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { isForInputMethod } from '#basics';
import { translate } from '#platform';
import { endTyping, keepTypedKeys, TextField } from '#platform/ui';
import styles from './TypedText.module.css';

interface TypedTextProps {
  label: string;
  /** What the field has room for, if that is another text. */
  caption?: string;
  /** undefined where the layers differ. */
  value: string | undefined;
  maxLength?: number;
  /** The name of what was just added: it is typed at once. On a phone the keyboard would hide the rest. */
  isNew?: boolean;
  onChange(text: string): void;
  /** The field was left by Enter or Escape, after `onChange`. */
  onEnd?(): void;
}

/** A text that is handed over once, when its field is left. An emptied line changes nothing. */
export function TypedText({
  label,
  caption = label,
  value,
  maxLength = 180,
  isNew = false,
  onChange,
  onEnd,
}: TypedTextProps) {
  const [typed, setTyped] = useState<string>();
  const line = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (isNew && matchMedia('(pointer: fine)').matches) line.current?.focus();
  }, [isNew]);

  function leave({ target }: FocusEvent<HTMLInputElement>): void {
    setTyped(undefined);
    const text = target.value.trim();
    if (typed !== undefined && text !== value && text) onChange(text);
  }

  function onKeyDown(event: KeyboardEvent<HTMLInputElement>): void {
    keepTypedKeys(event, value ?? '');
    if (isForInputMethod(event.nativeEvent)) return;
    if (event.key === 'Escape') {
      // The field shows its value again before it is left.
      event.currentTarget.value = value ?? '';
    } else if (event.key !== 'Enter') return;
    // Or it would also press the button that gets the focus now.
    event.preventDefault();
    endTyping(event.currentTarget);
    onEnd?.();
  }

  return (
    <TextField
      ref={line}
      isReplaced
      label={caption}
      className={styles.line}
      aria-label={label}
      maxLength={maxLength}
      value={typed ?? value ?? ''}
      {...(value === undefined && { placeholder: translate('Разные') })}
      onChange={({ target }) => setTyped(target.value === value ? undefined : target.value)}
      onBlur={leave}
      onKeyDown={onKeyDown}
    />
  );
}
