/*
 * Shows a dialog that builds one renaming pattern from its fields and applies it to the selected
 * layers. The same pattern feeds the preview on each render and the command on submit, so what is
 * shown is what will be done. With one layer selected, the fields for replacing a part and for
 * counting are left out.
 */
import { type FormEvent, useEffect, useRef, useState } from 'react';
import type { Editor } from '#design/editor';
import { escapeRegExp } from '#design/scene';
import { translate } from '#platform';
import { Button, DialogActions, ModalDialog, NumberField, TextField } from '#platform/ui';
import styles from './LayerRenaming.module.css';

interface LayerRenamingProps {
  editor: Editor;
  /**
   * Has to run the command it is given; the dialog does not call the editor's renaming directly.
   */
  act(command: () => unknown): void;
  onClose(): void;
}

/** Gives all selected layers new names at once, which can count them. */
export function LayerRenaming({ editor, act, onClose }: LayerRenamingProps) {
  const layers = editor.graph.getNodes(editor.state.selectedIds);
  const field = useRef<HTMLInputElement>(null);
  // Runs once, after the first render, so that typing replaces the suggested name straight away.
  useEffect(() => {
    field.current?.focus();
    field.current?.select();
  }, []);
  const [match, setMatch] = useState('');
  // A single layer starts with its own name. Several have no common one, so the field starts
  // empty.
  const [replacement, setReplacement] = useState(layers.length === 1 ? layers[0].name : '');
  const [startNumber, setStartNumber] = useState(1);
  // An empty `match` is left out, which means the whole name. Otherwise it is escaped, so that "("
  // or "." stands for itself and not for a part of an expression.
  const pattern = { ...(match && { match: escapeRegExp(match) }), replacement, startNumber };
  const { names } = editor.previewRenameSelected(pattern);
  const isPattern = Boolean(replacement.trim() || match);
  // Puts the sign after one space: "Card " becomes "Card $n", and an empty field becomes "$n"
  // alone.
  const count = (sign: string) => setReplacement(`${replacement.trimEnd()} ${sign}`.trimStart());

  function rename(event: FormEvent): void {
    // Without this the browser would send the form and load the page anew.
    event.preventDefault();
    onClose();
    act(() => editor.renameSelected(pattern));
  }

  return (
    <ModalDialog title={translate('Переименовать слои')} onClose={onClose}>
      <form className={styles.form} onSubmit={rename}>
        <TextField
          ref={field}
          label={translate('Новое название')}
          maxLength={180}
          value={replacement}
          onChange={({ target }) => setReplacement(target.value)}
        />
        {layers.length > 1 && (
          <>
            <TextField
              label={translate('Что заменить')}
              placeholder={translate('Всё название')}
              maxLength={180}
              value={match}
              onChange={({ target }) => setMatch(target.value)}
            />
            <div className={styles.numbers}>
              <Button onClick={() => count('$n')}>{translate('Номер ↑')}</Button>
              <Button onClick={() => count('$N')}>{translate('Номер ↓')}</Button>
              <NumberField
                caption={translate('Считать с')}
                value={startNumber}
                min={0}
                max={9999}
                onCommit={setStartNumber}
              />
            </div>
            <ul aria-label={translate('Предпросмотр')} className={styles.preview}>
              {layers.slice(0, shownCount).map(({ id, name }) => (
                <li key={id}>
                  <span>{name}</span>
                  <b>{isPattern ? names.get(id) : name}</b>
                </li>
              ))}
            </ul>
          </>
        )}
        <DialogActions>
          <Button type="submit" kind="main" disabled={!isPattern}>
            {translate('Переименовать')}
          </Button>
        </DialogActions>
      </form>
    </ModalDialog>
  );
}

/**
 * The preview stops after so many layers; the renaming itself covers the whole selection.
 */
const shownCount = 6;
