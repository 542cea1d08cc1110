/*
 * Edits the selected layer's name in place: each change that leaves some text goes straight to the
 * document, and the field shows the name that comes back.
 */
import { useState } from 'react';
import { isForInputMethod } from '#basics';
import { translate } from '#platform';
import { endTyping, keepTypedKeys, TextField } from '#platform/ui';
import { changeLayer } from '../../document/Edit';
import { selectedLayerOf } from '../../layers/selectedLayerOf';
import { useEditor } from '../../useEditor';
import styles from './LayerNameInput.module.css';

/** Renames the selected layer with every letter. While the field is empty, the layer keeps its name. */
export function LayerNameInput() {
  const { document } = useEditor();
  const layer = useEditor((state) => {
    const { id = '', name = '' } = selectedLayerOf(state) ?? {};
    return { id, name };
  });
  // Holds the typed text only while it is empty or all spaces. Without it, deleting the last
  // letter would make the old name reappear at once. Leaving the field drops it, and the layer's
  // name returns.
  const [blank, setBlank] = useState<string>();
  function rename(name: string): void {
    const isBlank = !name.trim();
    setBlank(isBlank ? name : undefined);
    if (!isBlank) document.edit({ label: 'Название слоя', change: changeLayer(layer.id, (now) => ({ ...now, name })) });
  }
  return (
    <TextField
      icon={<span className={styles.caption}>{translate('Слой')}</span>}
      aria-label={translate('Название слоя')}
      className={styles.field}
      maxLength={100}
      value={blank ?? layer.name}
      onChange={({ target }) => rename(target.value)}
      onBlur={() => setBlank(undefined)}
      onKeyDown={(event) => {
        // Enter and Escape end the typing, except when they belong to an input method, where they
        // may only confirm or cancel a candidate.
        const { key, nativeEvent, currentTarget } = event;
        keepTypedKeys(event, layer.name);
        if (!isForInputMethod(nativeEvent) && (key === 'Enter' || key === 'Escape')) endTyping(currentTarget);
      }}
    />
  );
}
