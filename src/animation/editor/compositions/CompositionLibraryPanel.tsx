import { type FormEvent, useState } from 'react';
import { namedCompositions, projectLimits } from '#animation/document';
import { translate, translateCount } from '#platform';
import { Button, DialogActions, ListRow, ModalDialog, TextField } from '#platform/ui';
import { useEditor } from '../useEditor';
import { CompositionEntry } from './CompositionEntry';
import styles from './CompositionLibraryPanel.module.css';
import { createAndOpenComposition } from './createAndOpenComposition';
import { insertComposition } from './insertComposition';

/** All compositions of the project: to open and to create them, or to put one into the edited composition. */
export function CompositionLibraryPanel() {
  const editor = useEditor();
  const { document, screen } = editor;
  const { project, activeId, isReadOnly, isInserting } = useEditor((state) => ({
    project: state.project,
    activeId: state.compositionId,
    isReadOnly: state.isReadOnly,
    isInserting: state.openSheet === 'compositionInsert',
  }));
  const library = namedCompositions(project);
  const [name, setName] = useState(() => `${translate('Композиция')} ${library.length + 1}`);

  function open(id: string | null): void {
    document.openComposition(id);
    screen.closeSheet();
  }
  function create(event: FormEvent): void {
    event.preventDefault();
    createAndOpenComposition(editor, name);
  }

  return (
    <ModalDialog title={translate(isInserting ? 'Добавить композицию' : 'Композиции')} onClose={screen.closeSheet}>
      <div className={styles.panel}>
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
              <Button
                aria-label={translate('Открыть композицию {v0}', { v0: composition.name })}
                onClick={() => open(composition.id)}
              >
                {translate('Открыть')}
              </Button>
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
            <DialogActions>
              <Button kind="main" type="submit" disabled={library.length >= projectLimits.compositions}>
                {translate('Создать и открыть')}
              </Button>
            </DialogActions>
          </fieldset>
        </form>
      </div>
    </ModalDialog>
  );
}
