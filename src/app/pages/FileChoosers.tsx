/*
 * Renders one hidden file input for each kind of import and registers the element under that kind,
 * so that a button elsewhere can open the picker without owning an input. The chosen files go from
 * the change event to the action paired with the kind.
 */
import type { ChangeEvent } from 'react';
import { translate } from '#platform';
import { chosenFiles, type FileChooser } from '../studio/imports/chosenFiles';
import { useStudio } from '../studio/useStudio';

/** The hidden inputs behind everything that opens a file. */
export function FileChoosers() {
  const { imports, addons } = useStudio();
  const choosers: [kind: FileChooser, take: (...files: File[]) => void, label?: string][] = [
    ['project', imports.importProjectFile],
    ['sticker', imports.optimizeTgsFile],
    ['addon', addons.importAddonFile, 'Импорт дополнения'],
    ['figma', imports.importFigmaFile, 'Импорт проекта Figma'],
  ];
  return choosers.map(([kind, take, label]) => (
    <input
      key={kind}
      ref={(input) => imports.registerChooser(kind, input)}
      type="file"
      hidden
      multiple={kind === 'project'}
      data-project-import={kind === 'project' || undefined}
      accept={chosenFiles[kind]}
      {...(label && { 'aria-label': translate(label) })}
      onChange={({ target }: ChangeEvent<HTMLInputElement>) => {
        // Copied into an array before the value is cleared, because clearing it also empties the
        // input's selection.
        const files = [...(target.files ?? [])];
        // The same files may be chosen again.
        target.value = '';
        take(...files);
      }}
    />
  ));
}
