import type { Editor } from '#design/editor';
import type { Point } from '#design/scene';
import { designsAmong, fileBaseName, saveBlob, translate, untilLetGo } from '#platform';
import { type CopyFormat, copySelectionAs } from '../files/copySelectionAs';
import {
  copyDesignSelection,
  type DesignPasteOptions,
  dropOldCopy,
  pasteIntoDesign,
  readClipboard,
  type ShellClipboard,
} from '../files/designClipboard';
import { designFile } from '../files/designFile';
import { exportDesignSelection } from '../files/exportDesign';
import { importDesignFiles } from '../files/importDesignFiles';
import type { DesignShellHost } from './DesignShellState';

/** What the shell does for those who bring something into its design, or out of it. */
interface TransferringShell {
  readonly host: DesignShellHost;
  title(): string;
  isCurrent(): boolean;
  /** Something is in the hand, or runs that everything else waits for. */
  isAtWork(): boolean;
  tell(failure: unknown): void;
  flush(): Promise<void>;
  act(command: (editor: Editor) => unknown): void;
  runExclusiveAction(act: () => Promise<void> | void): Promise<void>;
  editExclusively: EditExclusively;
}

export type EditExclusively = (
  act: (editor: Editor) => Promise<void> | void,
  savesFirst?: () => Promise<void>,
) => Promise<void>;

/** What comes into the open design and out of it: by the clipboard, and as files. */
export function createDesignTransfers(shell: TransferringShell) {
  const { host, title, isCurrent, isAtWork, tell, flush, act, runExclusiveAction, editExclusively } = shell;
  const clipboard: ShellClipboard = {};
  /** Until other programs have the copy, too. */
  let copying: Promise<unknown> = Promise.resolve();
  /** One after the other: hands can be faster. */
  let pasting: Promise<unknown> = Promise.resolve();
  let importing: Promise<void> | undefined;

  /** Hands the design to another place. On a full device that may be the only way to keep it, so it needn't be saved before. */
  const handOver = (work: (editor: Editor) => Promise<void>) => editExclusively(work, () => flush().catch(() => {}));

  /** What has just come in is moved next, and not drawn upon. */
  function tellArrival(editor: Editor, refused: string): void {
    if (editor.state.selectedIds.size) editor.setTool('SELECT');
    if (refused) host.notify(refused);
  }

  const importFiles = (files: readonly File[], place?: Point) =>
    editExclusively((editor) => {
      importing = importDesignFiles(editor, files, isCurrent, place)
        .then((refused) => tellArrival(editor, refused))
        .finally(() => {
          importing = undefined;
        });
      return importing;
    });

  return {
    /** Done once the files that are coming in are there. */
    importing: () => importing,
    /** Another program may have copied something. */
    expectNewerCopy(): void {
      clipboard.mayBeOld = true;
    },

    operations: {
      /** Neither this nor pasting waits until the design is saved: hands that do both in one go would lose the second. */
      copy: (isCut: boolean) =>
        act((editor) => {
          const copy = copyDesignSelection(editor, clipboard, isCut, isCurrent);
          copying = Promise.allSettled([copying, copy]).then(() => {});
          return copy;
        }),
      copyAs: (format: CopyFormat) =>
        act(async (editor) => {
          await copySelectionAs(editor, format);
          host.notify(translate('Скопировано'));
        }),
      paste({ read = readClipboard, ...options }: DesignPasteOptions = {}): void {
        let reading: ReturnType<typeof read> | undefined;
        const readOnce = () => {
          reading ??= read();
          return reading;
        };
        const paste = async (editor: Editor) => {
          tellArrival(editor, await pasteIntoDesign(editor, clipboard, isCurrent, { ...options, read: readOnce }));
        };
        /** The browser may ask the user, who can go on working and pasting meanwhile. False where the answer is no. */
        const ask = async () => {
          // What was just copied here is there before the next key, which is meant for it.
          if (!clipboard.snapshot || clipboard.mayBeOld) await copying;
          const isAllowed = await dropOldCopy(clipboard, readOnce);
          if (isAllowed && !clipboard.snapshot) await readOnce();
          return isAllowed;
        };
        const pasteInTurn = async (isAllowed: boolean) => {
          if (!isAllowed) return;
          pasting = pasting.then(async () => {
            await untilLetGo(isAtWork);
            await editExclusively(paste, async () => {});
          });
          await pasting;
        };
        ask().then(pasteInTurn).catch(tell);
      },
      importFiles,
      /** Brings pictures onto the canvas. A .fig is a design of its own, and opens as one. */
      async dropFiles(files: readonly File[], place?: Point): Promise<void> {
        const { onOpenFiles } = host;
        const designs = onOpenFiles ? await designsAmong(files) : [];
        const pictures = files.filter((file) => !designs.includes(file));
        if (pictures.length) await importFiles(pictures, place);
        if (designs.length) await runExclusiveAction(() => onOpenFiles?.(...designs));
      },
      refuseFiles: () => host.notify(translate('Редактор ещё занят. Перетащите файлы снова, когда он закончит.')),
      exportAs: (format: 'SVG' | 'PNG') =>
        handOver((editor) => exportDesignSelection(editor, title().trim(), format, isCurrent)),
      exportFile: () =>
        handOver(async (editor) => {
          const { file, fault } = await designFile(editor);
          if (!isCurrent()) return;
          await saveBlob(file, `${fileBaseName(title() || 'Design')}.fig`);
          if (fault)
            host.notify(translate('Файл записан целиком, но студия его не откроет. {v0}', { v0: translate(fault) }));
        }),
    },
  };
}
