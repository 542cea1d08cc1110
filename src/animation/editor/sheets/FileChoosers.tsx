/*
 * Renders one hidden file input for each entry of `choosers`, with an id from `chooserId` by which
 * it can be found and opened. The chosen files go as an array to the entry's `take`, which passes
 * them to the editor's imports.
 */
import type { ChangeEvent } from 'react';
import { translate } from '#platform';
import type { Editor } from '../Editor';
import { type ChooserKind, chooserId } from '../imports/chooseFiles';
import { useEditor } from '../useEditor';

/** The hidden inputs behind everything that takes files into the open project. */
export function FileChoosers() {
  const editor = useEditor();
  return Object.entries(choosers).map(([kind, { label, accept, isSingle, take }]) => (
    <input
      key={kind}
      id={chooserId(kind)}
      type="file"
      hidden
      multiple={!isSingle}
      accept={accept}
      aria-label={translate(label)}
      onChange={({ target }: ChangeEvent<HTMLInputElement>) => {
        // Copied before the value is cleared, since clearing it also empties the input's files.
        const files = [...(target.files ?? [])];
        // The same file may be chosen again.
        target.value = '';
        if (files.length) take(editor, files);
      }}
    />
  ));
}

interface Chooser {
  label: string;
  accept: string;
  isSingle?: boolean;
  /**
   * The input ignores what this returns, so an entry may give a promise or a falsy value.
   */
  take(editor: Editor, files: File[]): unknown;
}

const pictures = 'image/png,image/jpeg,image/webp';

const choosers: Record<ChooserKind, Chooser> = {
  images: {
    label: 'Импорт изображений',
    accept: pictures,
    take: ({ imports }, files) => imports.importImages(files),
  },
  replacement: {
    label: 'Заменить изображение',
    accept: pictures,
    isSingle: true,
    // Takes the first file only, and does nothing when no layer is selected.
    take: ({ imports, state }, [file]) =>
      state.selectedLayerId && imports.replaceLayerImage(state.selectedLayerId, file),
  },
  animations: {
    label: 'Анимация Telegram / Lottie',
    accept: '.tgs,.json',
    take: ({ imports }, files) => imports.importFiles(files),
  },
};
