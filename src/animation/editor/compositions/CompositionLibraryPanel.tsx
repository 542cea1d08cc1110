/*
 * Shows the composition library in a dialog with two modes, chosen by which sheet is open: one
 * opens and deletes compositions, the other inserts one into the composition being edited. What is
 * offered follows from the editor's state, and the buttons act through the document, the screen or
 * helpers that receive the editor. The form for a new composition is there in both modes, and only
 * the typed name is kept locally.
 */
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { type FormEvent, useState } from 'react';
import { namedCompositions } from '#animation/document';
import { translate, translateCount } from '#platform';
import { Button, DialogActions, IconButton, ListRow, ModalDialog, TextField } from '#platform/ui';
import { useEditor } from '../useEditor';
import { CompositionEntry } from './CompositionEntry';
import styles from './CompositionLibraryPanel.module.css';
import { createAndOpenComposition } from './createAndOpenComposition';
import { deleteComposition, shownCompositions } from './deleteComposition';
import { insertComposition } from './insertComposition';
import { isLibraryFull } from './isLibraryFull';

/** All compositions of the project: to open, to create and to delete them, or to put one into the edited composition. Those that a layer shows stay. */
export function CompositionLibraryPanel() {
  const editor = useEditor();
  const { document, screen } = editor;
  // A null activeId means that the main composition is being edited, so its row gets the mark. Any
  // open sheet other than "compositionInsert" gives the managing mode.
  const { project, activeId, isReadOnly, isInserting } = useEditor((state) => ({
    project: state.project,
    activeId: state.compositionId,
    isReadOnly: state.isReadOnly,
    isInserting: state.openSheet === 'compositionInsert',
  }));
  // The rows, the suggested number and the hint for an empty library all go by this list, not by
  // project.compositions.
  const library = namedCompositions(project);
  // When full, the submit button is disabled, which also keeps Enter in the name field from
  // submitting the form. The name can still be edited.
  const isFull = isLibraryFull({ project, compositionId: activeId });
  // A composition in this set gets no delete button, since a layer would be left pointing at
  // nothing. The edited composition can be deleted if it is not in the set.
  const shown = shownCompositions(project);
  // Worked out on the first render only: with three compositions listed it suggests number 4, and
  // later changes to the library leave the typed name alone. The number is a count and not a
  // search for a free name.
  const [name, setName] = useState(() => `${translate('Композиция')} ${library.length + 1}`);

  // Null opens the main composition, any other value the one with that id. The dialog closes in
  // both cases.
  function open(id: string | null): void {
    document.openComposition(id);
    screen.closeSheet();
  }
  // Without preventDefault the browser would submit the form itself and load the page anew. Unlike
  // open, this leaves the sheet to the helper it calls.
  function create(event: FormEvent): void {
    event.preventDefault();
    createAndOpenComposition(editor, name);
  }

  // In the inserting mode the button of the edited composition is disabled, because a composition
  // can't contain itself. A read-only project disables the whole fieldset, and with it the name
  // field and the submit button, but compositions can still be opened.
  return (
    <ModalDialog title={translate(isInserting ? 'Добавить композицию' : 'Композиции')} onClose={screen.closeSheet}>
      <section className={styles.panel}>
        <p className={styles.note}>
          {translate('Экземпляры связаны: изменения внутри композиции появятся во всех её копиях.')}
        </p>
        {!isInserting && (
          <ListRow
            note={`${translate('Главная композиция')} · ${translateCount(project.layers.length, 'layers')}`}
            {...(activeId === null && { mark: 'chosen' })}
            onClick={() => open(null)}
          >
            {project.title}
          </ListRow>
        )}
        {library.map((composition) => (
          <CompositionEntry
            key={composition.id}
            project={project}
            composition={composition}
            isActive={composition.id === activeId}
          >
            {isInserting ? (
              <Button
                aria-label={translate('Добавить композицию {v0}', { v0: composition.name })}
                disabled={isReadOnly || composition.id === activeId}
                onClick={() => insertComposition(editor, composition.id)}
              >
                {translate('Добавить')}
              </Button>
            ) : (
              <>
                {!isReadOnly && !shown.has(composition.id) && (
                  <IconButton
                    label={translate('Удалить композицию {v0}', { v0: composition.name })}
                    onClick={() => deleteComposition(editor, composition.id)}
                  >
                    <TrashIcon />
                  </IconButton>
                )}
                <Button
                  aria-label={translate('Открыть композицию {v0}', { v0: composition.name })}
                  onClick={() => open(composition.id)}
                >
                  {translate('Открыть')}
                </Button>
              </>
            )}
          </CompositionEntry>
        ))}
        {!library.length && (
          <p className={styles.note}>
            {translate(
              'Создайте композицию, добавьте фигуры и ключи, затем вставьте её на другой холст через Install.',
            )}
          </p>
        )}
        {!isInserting && (
          <Button kind="quiet" onClick={() => screen.openSheet('compositionSettings')}>
            {translate('Параметры текущей композиции')}
          </Button>
        )}
        <form onSubmit={create}>
          <fieldset className={styles.create} disabled={isReadOnly}>
            <TextField
              label={translate('Новая композиция')}
              aria-label={translate('Название новой композиции')}
              maxLength={100}
              required
              value={name}
              onChange={({ target }) => setName(target.value)}
            />
            {isFull && <p className={styles.note}>{translate('В проекте может быть до 32 композиций.')}</p>}
            <DialogActions>
              <Button kind="main" type="submit" disabled={isFull}>
                {translate('Создать и открыть')}
              </Button>
            </DialogActions>
          </fieldset>
        </form>
      </section>
    </ModalDialog>
  );
}
