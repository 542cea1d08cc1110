import { fileBaseName } from '#platform';
import type { WorkFile } from './WorkFile';

/** Names files that are saved together: works may be called alike, and in one folder the last would replace the others. */
export function createFileNames(): (file: Pick<WorkFile, 'title' | 'ending'>) => string {
  const taken = new Set<string>();
  return ({ title, ending }) => {
    const base = fileBaseName(title);
    let name = base + ending;
    for (let count = 2; taken.has(name.toLowerCase()); count++) name = `${base} ${count}${ending}`;
    taken.add(name.toLowerCase());
    return name;
  };
}
