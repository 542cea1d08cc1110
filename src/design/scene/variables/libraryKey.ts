import { textKey } from '../identifiers/textKey';
import type { Variable } from './Variable';
import type { VariableCollection } from './VariableCollection';

/** By what other documents know a variable or a collection again: its key in a library, or else one that follows from its id. */
export function libraryKey(kind: 'variable' | 'collection', { id, key }: Variable | VariableCollection): string {
  return key || textKey(`${kind}:${id}`);
}
