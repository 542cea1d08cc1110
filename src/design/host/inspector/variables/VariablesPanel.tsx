/*
 * Lets the user manage collections, the modes of one collection and the variables in it. The
 * collections are read from the editor on each render; the panel itself remembers which one was
 * chosen and what was just added, and the latter marks the matching name field as new. The active
 * mode is kept by the graph: `Modes` switches it, and `Variables` reads it to find the values for
 * its rows. Without a collection there is only a note and a button that adds one.
 */
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { useState } from 'react';
import type { Editor } from '#design/editor';
import type { VariableCollection, VariableType } from '#design/scene';
import { translate } from '#platform';
import { Button, IconButton, SelectField } from '#platform/ui';
import type { DesignShell } from '../../shell/createDesignShell';
import { TypedText } from '../fields/TypedText';
import { useJustAdded } from '../fields/useJustAdded';
import styles from '../Inspector.module.css';
import { Section } from '../Section';
import { translated } from '../translated';
import { newCollection, newVariable } from './newVariables';
import { VariableRow } from './VariableRow';
import variableStyles from './VariablesPanel.module.css';

interface VariablesPanelProps {
  editor: Editor;
  act: DesignShell['act'];
}

/** Values with names that layers follow, in collections whose modes change them all at once. */
export function VariablesPanel({ editor, act }: VariablesPanelProps) {
  const collections = editor.getCollections();
  const [chosenId, choose] = useState<string>();
  const [newId, setNewId] = useJustAdded();
  // Falls back to the first collection when none was chosen or the chosen one is gone, so removing
  // a collection needs no reset of the choice. It is undefined only when the list is empty.
  const collection = collections.find(({ id }) => id === chosenId) ?? collections[0];

  // The id is made before the collection reaches the editor, so it can be chosen and marked as new
  // at once. With two collections present, the next is named with the number 3.
  function addCollection(): void {
    const added = newCollection(collections.length + 1);
    act(() => editor.addCollection(added));
    choose(added.id);
    setNewId(added.id);
  }

  // This return has to stay below the hooks above, since React expects the same hooks in each
  // render.
  if (!collection)
    return (
      <div className={styles.inspector}>
        <p className={styles.note}>
          {translate('Создайте коллекцию цветов, размеров и текстовых значений для этого дизайна.')}
        </p>
        <Button icon={<PlusIcon />} onClick={addCollection}>
          {translate('Добавить коллекцию')}
        </Button>
      </div>
    );
  // The name field has the collection's id as its key, so choosing another collection makes a new
  // field and nothing held in the old one carries over.
  return (
    <div className={styles.inspector}>
      <div className={variableStyles.line}>
        <SelectField
          aria-label={translate('Коллекция')}
          options={collections}
          value={collection.id}
          onChange={(id) => choose(id)}
        />
        <IconButton label={translate('Добавить коллекцию')} onClick={addCollection}>
          <PlusIcon />
        </IconButton>
        <IconButton
          label={translate('Удалить коллекцию')}
          onClick={() => act(() => editor.removeCollection(collection.id))}
        >
          <MinusIcon />
        </IconButton>
      </div>
      <TypedText
        key={collection.id}
        label={translate('Название коллекции')}
        caption={translate('Имя')}
        isNew={collection.id === newId}
        value={collection.name}
        onChange={(name) => act(() => editor.renameCollection(collection.id, name))}
      />
      <Modes collection={collection} editor={editor} act={act} newId={newId} onAdd={setNewId} />
      <Variables collection={collection} editor={editor} act={act} newId={newId} onAdd={setNewId} />
      <p className={styles.note}>
        {translate('Переменные сохраняются внутри .fig. Импортированные связи и режимы остаются в документе.')}
      </p>
    </div>
  );
}

interface CollectionPartProps extends VariablesPanelProps {
  collection: VariableCollection;
  newId: string | undefined;
  onAdd(id: string): void;
}

function Modes({ collection: { id, modes }, editor, act, newId, onAdd }: CollectionPartProps) {
  const shownId = editor.graph.getActiveModeId(id);

  // Choosing the mode that already shows ends here, so it leaves no empty step behind.
  function show(next: string): void {
    if (next === shownId) return;
    act(() => editor.recordStep('Change variable mode', () => editor.setActiveMode(id, next)));
  }

  /** The new mode shows, so that what is typed next belongs to it. */
  function add(): void {
    act(() =>
      editor.recordStep('Add mode', () => {
        // Adding and activating share one step. If the editor gives no id back, the active mode
        // stays and nothing is marked as new. With one mode present, the new name ends in 2.
        const added = editor.addMode(id, `${translate('Режим')} ${modes.length + 1}`);
        if (!added) return;
        editor.setActiveMode(id, added);
        onAdd(added);
      }),
    );
  }

  // Removal is disabled while fewer than two modes are left, so this button can't take the last
  // one from a collection. The name field is keyed by mode for the same reason as the
  // collection's.
  return (
    <Section
      title={translate('Режим переменных')}
      actions={
        <>
          <IconButton label={translate('Добавить режим')} onClick={add}>
            <PlusIcon />
          </IconButton>
          <IconButton
            label={translate('Удалить режим')}
            disabled={modes.length < 2}
            onClick={() => act(() => void editor.removeMode(id, shownId))}
          >
            <MinusIcon />
          </IconButton>
        </>
      }
    >
      <SelectField
        aria-label={translate('Режим переменных')}
        options={modes.map(({ modeId, name }) => ({ id: modeId, name }))}
        value={shownId}
        onChange={show}
      />
      <TypedText
        key={shownId}
        label={translate('Название режима')}
        caption={translate('Имя')}
        isNew={shownId === newId}
        value={modes.find(({ modeId }) => modeId === shownId)?.name ?? ''}
        onChange={(name) => act(() => editor.renameMode(id, shownId, name))}
      />
    </Section>
  );
}

function Variables({ collection, editor, act, newId, onAdd }: CollectionPartProps) {
  const [type, setType] = useState<VariableType>('COLOR');
  const modeId = editor.graph.getActiveModeId(collection.id);
  const variables = editor.getVariablesForCollection(collection.id);

  // The new variable gets the type chosen in the list below its rows. That choice stays
  // afterwards, so several variables of one type can be added in a row.
  function add(): void {
    const added = newVariable(collection, type, variables.length + 1);
    act(() => editor.addVariable(added));
    onAdd(added.id);
  }

  // Rows are keyed by variable and mode together. Switching the mode therefore builds them anew,
  // and neither a visit's key nor other row state passes from one mode's value to another's.
  return (
    <Section title={translate('Переменные')} count={variables.length}>
      {variables.map((variable) => (
        <VariableRow
          key={variable.id + modeId}
          id={variable.id}
          modeId={modeId}
          name={variable.name}
          isNew={variable.id === newId}
          value={variable.valuesByMode[modeId]}
          editor={editor}
          act={act}
        />
      ))}
      <div className={styles.pair}>
        <SelectField
          aria-label={translate('Тип переменной')}
          options={translated(variableTypes)}
          value={type}
          onChange={(next) => setType(next)}
        />
        <Button aria-label={translate('Добавить переменную')} icon={<PlusIcon />} onClick={add}>
          {translate('Добавить')}
        </Button>
      </div>
    </Section>
  );
}

/**
 * The names are translated on render, not here, where it would happen once on loading. `as const`
 * keeps the ids literal, so that the chosen one fits `setType`.
 */
const variableTypes = [
  { id: 'COLOR', name: 'Цвет' },
  { id: 'FLOAT', name: 'Число' },
  { id: 'STRING', name: 'Текст' },
  { id: 'BOOLEAN', name: 'Логическое значение' },
] as const;
