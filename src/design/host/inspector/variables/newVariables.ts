/*
 * Builds collections and variables as plain objects with random ids; adding them to a document is
 * left to the caller.
 */
import {
  parseColor,
  type Variable,
  type VariableCollection,
  type VariableType,
  type VariableValue,
} from '#design/scene';
import { translate } from '#platform';

/** An empty collection with one mode. */
export function newCollection(number: number): VariableCollection {
  // One id serves twice, since the default mode must be one of the collection's modes.
  const modeId = crypto.randomUUID();
  return {
    id: crypto.randomUUID(),
    name: `${translate('Коллекция')} ${number}`,
    modes: [{ modeId, name: translate('Основной') }],
    defaultModeId: modeId,
    variableIds: [],
  };
}

/** A variable with the same value in every mode. */
export function newVariable({ id, modes }: VariableCollection, type: VariableType, number: number): Variable {
  // All modes refer to this same value, so a colour must be replaced, not changed in place.
  const value = firstValues[type]();
  return {
    id: crypto.randomUUID(),
    name: `${translate('Переменная')} ${number}`,
    type,
    collectionId: id,
    valuesByMode: Object.fromEntries(modes.map(({ modeId }) => [modeId, value])),
    description: '',
    hiddenFromPublishing: false,
  };
}

/**
 * Functions, so that the text is translated when a variable is made.
 */
const firstValues: Record<VariableType, () => VariableValue> = {
  COLOR: () => parseColor('#008bff'),
  FLOAT: () => 16,
  BOOLEAN: () => true,
  STRING: () => translate('Текст'),
};
