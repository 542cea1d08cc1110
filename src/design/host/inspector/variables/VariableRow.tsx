/*
 * Draws one variable as a row with a field for its name, a control for its value and a button that
 * removes it. The value itself decides which control appears, not a declared type. Edits go
 * through `act` to the editor, and the row's own state is just an id that tells one visit to a
 * field from the next.
 */
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { type ReactNode, useState } from 'react';
import { generateId } from '#basics';
import type { Editor } from '#design/editor';
import { colorToHex, parseColor, type VariableValue } from '#design/scene';
import { incomingText } from '#design/text';
import { translate } from '#platform';
import { CheckBox, ColorField, IconButton, NumberField, passFocusOn, remembered } from '#platform/ui';
import type { DesignShell } from '../../shell/createDesignShell';
import { TypedText } from '../fields/TypedText';
import { takeBackStep } from '../takeBackStep';
import styles from './VariablesPanel.module.css';

interface VariableRowProps {
  id: string;
  modeId: string;
  name: string;
  isNew: boolean;
  value: VariableValue | undefined;
  editor: Editor;
  act: DesignShell['act'];
}

/** One variable with its value in the mode that shows. Large lists only draw the rows that changed. */
export const VariableRow = remembered(({ id, modeId, name, isNew, value, editor, act }: VariableRowProps) => {
  /** All colours on the way through the picker are one step, and so are all numbers until their field is left. */
  const [pick, setPick] = useState(generateId);
  // Variable, mode and visit together make the key, so writes share one only within a single visit
  // to one value.
  const visitKey = `${id} ${modeId} ${pick}`;
  const write = (next: VariableValue, coalesceKey?: string) =>
    act(() => editor.updateVariableValue(id, modeId, next, coalesceKey));

  // The `typeof` checks come first because `in` throws on a primitive. Undefined and objects
  // without `r` fall through to the note.
  function valueField(): ReactNode {
    // A new id at the start gives each visit its own key. Taking back compares that key with the
    // last step's, so a visit that wrote nothing doesn't undo an older step.
    if (typeof value === 'number')
      return (
        <NumberField
          label={translate('Значение')}
          value={value}
          decimals={2}
          min={-1e6}
          max={1e6}
          onStart={() => setPick(generateId())}
          onCommit={(next) => write(next, visitKey)}
          onTakeBack={() => act(() => takeBackStep(editor, visitKey))}
        />
      );
    if (typeof value === 'boolean')
      return (
        <CheckBox checked={value} onChange={(isOn) => write(isOn)}>
          {translate('Включено')}
        </CheckBox>
      );
    if (typeof value === 'string')
      return (
        <TypedText
          label={translate('Значение')}
          caption=""
          value={value}
          onChange={(text) => write(incomingText(text))}
        />
      );
    // Here the id changes when picking is done, so the next pick begins under a new key.
    if (value && 'r' in value)
      return (
        <ColorField
          label={translate('Значение цвета')}
          value={colorToHex(value)}
          // The field has no place for transparency, which stays.
          onPreview={(hex) => write({ ...parseColor(hex), a: value.a }, visitKey)}
          onDone={() => setPick(generateId())}
        />
      );
    return <p className={styles.note}>{translate('Связь с другой переменной сохранена.')}</p>;
  }

  return (
    <fieldset ref={passFocusOn} aria-label={name} className={styles.variable}>
      <TypedText
        label={translate('Имя переменной')}
        caption=""
        isNew={isNew}
        value={name}
        onChange={(next) => act(() => editor.renameVariable(id, next))}
      />
      {valueField()}
      <IconButton label={translate('Удалить переменную')} onClick={() => act(() => editor.removeVariable(id))}>
        <MinusIcon />
      </IconButton>
    </fieldset>
  );
});
