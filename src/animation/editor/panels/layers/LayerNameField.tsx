/*
 * Shows a text field in place of a layer's name and writes the new name once, when the field loses
 * the focus. Enter and Escape both just blur it, so every ending goes through `keep`, which then
 * calls `onDone`.
 */
import { useRef } from 'react';
import type { Layer } from '#animation/document';
import { cutName, isForInputMethod } from '#basics';
import { translate } from '#platform';
import { keepTypedKeys } from '#platform/ui';
import { changeLayer } from '../../document/Edit';
import { useEditor } from '../../useEditor';
import styles from './LayerNameField.module.css';

interface LayerNameFieldProps {
  layer: Layer;
  onDone(): void;
}

/** Renames a layer in its row. Enter or leaving keeps the name, Escape and an empty name don't. */
export function LayerNameField({ layer, onDone }: LayerNameFieldProps) {
  const { document } = useEditor();
  const isGivenUp = useRef(false);
  function keep(text: string): void {
    const name = cutName(text.trim(), 100);
    // An unchanged name makes no edit, so it leaves no step to undo.
    if (!isGivenUp.current && name && name !== layer.name)
      document.edit({ label: 'Название слоя', change: changeLayer(layer.id, (now) => ({ ...now, name })) });
    onDone();
  }
  return (
    <input
      className={styles.field}
      aria-label={translate('Название слоя')}
      defaultValue={layer.name}
      maxLength={100}
      // biome-ignore lint/a11y/noAutofocus: whoever begins to rename wants to type
      autoFocus
      onFocus={({ target }) => target.select()}
      onBlur={({ target }) => keep(target.value)}
      onKeyDown={(event) => {
        keepTypedKeys(event, layer.name);
        // While an input method composes text, Enter and Escape belong to it and mustn't close the
        // field.
        if (isForInputMethod(event.nativeEvent)) return;
        // Set before `blur()`, which runs `keep` at once.
        isGivenUp.current = event.key === 'Escape';
        if (event.key === 'Escape' || event.key === 'Enter') event.currentTarget.blur();
      }}
    />
  );
}
