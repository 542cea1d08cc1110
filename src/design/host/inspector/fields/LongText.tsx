import { type FocusEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { generateId, isForInputMethod } from '#basics';
import { translate } from '#platform';
import { endTyping, keepWrittenKeys, TextArea } from '#platform/ui';

interface LongTextProps {
  label: string;
  /** undefined where the layers differ. */
  value: string | undefined;
  maxLength: number;
  /** Each letter, as the field has it then. All that is typed before the field is left comes under one key. */
  onType(text: string, caret: number, key: string): void;
  /** What was typed is wanted. */
  onChange(key: string): void;
  /** The text from before is wanted again. */
  onTakeBack(key: string): void;
}

/** A text of several lines, which is handed over whenever typing rests: whoever writes for long would lose much with their page. */
export function LongText({ label, value, maxLength, onType, onChange, onTakeBack }: LongTextProps) {
  const [typed, setTyped] = useState<string>();
  const key = useRef('');
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(rest.current), []);

  function type({ value: text, selectionEnd }: HTMLTextAreaElement): void {
    if (typed === undefined) key.current = generateId();
    setTyped(text);
    onType(text, selectionEnd, key.current);
    clearTimeout(rest.current);
    rest.current = setTimeout(() => onChange(key.current), restMs);
  }

  function leave({ target }: FocusEvent<HTMLTextAreaElement>): void {
    clearTimeout(rest.current);
    setTyped(undefined);
    if (typed !== undefined && key.current && target.value !== value) onChange(key.current);
  }

  function onKeyDown(event: KeyboardEvent<HTMLTextAreaElement>): void {
    keepWrittenKeys(event);
    if (event.key !== 'Escape' || isForInputMethod(event.nativeEvent)) return;
    // Or it would also press the button that gets the focus now.
    event.preventDefault();
    if (typed !== undefined) onTakeBack(key.current);
    key.current = '';
    endTyping(event.currentTarget);
  }

  return (
    <TextArea
      aria-label={label}
      maxLength={maxLength}
      value={typed ?? value ?? ''}
      {...(value === undefined && { placeholder: translate('Разные') })}
      onChange={({ target }) => type(target)}
      onBlur={leave}
      onKeyDown={onKeyDown}
    />
  );
}

const restMs = 500;
