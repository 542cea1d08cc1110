/*
 * Lets the user pick a project of their own, or a new one, and a name, and sends both as
 * "library.create". The name follows the chosen project as long as nobody has written another. The
 * library reads the project's content only after the form is sent and puts the name on a copy of
 * it.
 */
import { useId, useState } from 'react';
import type { ProjectSummary } from '#animation/document';
import { translate } from '#platform';
import { Button, SelectField, TextField } from '#platform/ui';
import type { BusyAction } from '../useBusyAction';
import styles from './CollaborationRoomLibrary.module.css';
import { type CollaborationLibraryAction, newProjectId } from './createRoomLibrary';

interface CreateRoomFormProps {
  projects: readonly ProjectSummary[];
  disabled: boolean;
  run: BusyAction<CollaborationLibraryAction>['run'];
}

/** Makes a shared project of one's own, or from scratch. */
export function CreateRoomForm({ projects, disabled, run }: CreateRoomFormProps) {
  const heading = useId();
  // The new project has to stay first: `choices[0]` supplies the initial name and is the fallback
  // in `choose`.
  const choices = [
    { id: newProjectId, name: translate('Новый совместный проект') },
    ...projects.map(({ id, title }) => ({ id, name: title })),
  ];
  const [chosenId, setChosenId] = useState(newProjectId);
  const [name, setName] = useState(choices[0].name);
  /** The name as it came with the project, until somebody writes another one. */
  const [givenName, setGivenName] = useState(name);
  const chosen = choices.find(({ id }) => id === chosenId);

  // With "A" chosen and its name untouched, choosing "B" changes the name to "B". Once the user
  // has made it "My film", choosing "B" keeps "My film".
  function choose(id: string) {
    const next = choices.find((choice) => choice.id === id) ?? choices[0];
    setChosenId(next.id);
    // The project is switched before this check, so a name that was typed holds back only the new
    // name. An emptied field counts as not typed and is filled again.
    if (name.trim() && name !== givenName) return;
    setName(next.name);
    setGivenName(next.name);
  }
  // React allows a component to set its own state while rendering and then renders it again at
  // once. This can't loop, as `newProjectId` is among the choices whatever `projects` holds.
  if (!chosen) choose(newProjectId); // the project was deleted meanwhile

  return (
    <form
      className={styles.section}
      aria-labelledby={heading}
      onSubmit={(event) => {
        event.preventDefault();
        // Trimmed as in the button's check, so a name of spaces alone counts as empty in both
        // places.
        run({ type: 'library.create', localProjectId: chosenId, name: name.trim() });
      }}
    >
      <h3 id={heading}>{translate('Создать совместный проект')}</h3>
      <p className={styles.hint}>
        {translate('Локальный оригинал сохранится. Данные и доступные ресурсы получат облачную копию.')}
      </p>
      <div className={styles.fields}>
        <SelectField
          label={translate('Локальный проект')}
          options={choices}
          value={chosen?.id ?? newProjectId}
          disabled={disabled}
          onChange={choose}
        />
        <TextField
          label={translate('Название проекта')}
          required
          maxLength={120}
          placeholder={chosen?.name}
          value={name}
          disabled={disabled}
          onChange={({ target }) => setName(target.value)}
        />
        <Button type="submit" disabled={disabled || !name.trim()}>
          {translate('Создать совместный проект')}
        </Button>
      </div>
    </form>
  );
}
