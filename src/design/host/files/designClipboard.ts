import type { ClipboardSnapshot, CopiedLayers, Editor, PasteOptions } from '#design/editor';
import { copyMark, DamagedFragmentError, isSVGMarkup, MissingComponentError } from '#design/formats';
import type { Point } from '#design/scene';
import { copiedTextType, incomingText } from '#design/text';
import { copiedFiles, fileKindByName, listen, untilLetGo } from '#platform';
import { drawingOfAnimation } from './drawingOfAnimation';
import { importDesignFiles } from './importDesignFiles';
import { placeText } from './placeText';

/** What was copied last in one editor. */
export interface ShellClipboard {
  snapshot?: ClipboardSnapshot | undefined;
  /** Finds the same copy on the system's clipboard; undefined where the browser refused it. */
  mark?: string | undefined;
  /** Something else may have been copied since. */
  mayBeOld?: boolean;
}

/** What the system's clipboard holds, by type, and pictures and files also by number, since there may be several. Layers of other design programs, and of this one in another window, come as a page. */
type ClipboardContents = ReadonlyMap<string, Blob>;

export interface DesignPasteOptions extends PasteOptions {
  place?: Point | undefined;
  /** Tells what the system's clipboard holds, where the browser has told it already. */
  read?: () => Promise<ClipboardContents>;
}

/** What comes with a press on Ctrl+V, about which no browser asks. */
export function contentsOfPaste(data: DataTransfer): ClipboardContents {
  const { files, areNamed } = copiedFiles(data);
  // Not by the event's own list of types: some browsers leave it empty.
  const texts = ['text/html', 'text/plain', 'image/svg+xml', copiedTextType].map(
    (type) => new Blob([areNamed ? '' : data.getData(type)], { type }),
  );
  const keyed = [
    ...texts.map((text) => [text.type, text] as const),
    // A file with a text is pasted as that.
    ...files.map((file, k) => [file.type === 'text/plain' ? file.type : `${file.type} ${k}`, file] as const),
  ];
  return new Map(keyed.filter(([, { size }]) => size));
}

function isPicture({ type }: Pick<Blob, 'type'>): boolean {
  return type.startsWith('image/');
}

/** Copies the selected layers here, and to the system's clipboard for other programs. Cutting takes them away. */
export async function copyDesignSelection(
  editor: Editor,
  clipboard: ShellClipboard,
  isCut: boolean,
  isCurrent: () => boolean,
): Promise<void> {
  if (isCut && editor.isInteractiveEditing()) {
    // Who pastes meanwhile means what is being cut.
    clipboard.mayBeOld = true;
    await untilLetGo(() => isCurrent() && editor.isInteractiveEditing());
  }
  const snapshot = isCurrent() ? editor.copySelected() : undefined;
  if (!snapshot) return;
  Object.assign(clipboard, { snapshot, mark: undefined, mayBeOld: false });
  // The file for other programs takes its time, and whoever takes the cut back at once means the cut.
  if (isCut) editor.deleteSelected();
  const copied = editor.encodeCopy(snapshot);
  // A word that is copied before a large frame is encoded stays on the system's clipboard.
  let isLast = true;
  const noteNewer = () => {
    isLast = false;
  };
  const endListening = listen(window, { copy: noteNewer, cut: noteNewer });
  const isHandedOver = await handOver(copied, () => isLast && clipboard.snapshot === snapshot);
  endListening();
  const layers = await copied;
  if (clipboard.snapshot === snapshot && (!isLast || isHandedOver || handOverByEvent(layers)))
    clipboard.mark = copyMark(layers.html);
}

/** Some browsers take only what comes right after a press, but wait for its contents, which may no longer be wanted then. */
async function handOver(copied: Promise<CopiedLayers>, isWanted: () => boolean): Promise<boolean> {
  if (typeof ClipboardItem !== 'function' || !navigator.clipboard?.write) return false;
  const blob = async (type: string, text: (layers: CopiedLayers) => string) => {
    const layers = await copied;
    if (!isWanted()) throw new Error('Something newer was copied.');
    return new Blob([text(layers)], { type });
  };
  const item = new ClipboardItem({
    'text/html': blob('text/html', ({ html }) => html),
    'text/plain': blob('text/plain', ({ plainText }) => plainText),
  });
  return navigator.clipboard.write([item]).then(
    () => true,
    () => false,
  );
}

/** Only safe addresses have a clipboard for scripts. A browser that refuses this, too, leaves the copy within the studio. */
function handOverByEvent({ html, plainText }: CopiedLayers): boolean {
  const write = (event: ClipboardEvent) => {
    event.preventDefault();
    // Nothing newer was copied.
    event.stopImmediatePropagation();
    event.clipboardData?.setData('text/html', html);
    event.clipboardData?.setData('text/plain', plainText);
  };
  const endWriting = listen(window, { copy: write }, true);
  const isTaken = document.execCommand('copy');
  endWriting();
  return isTaken;
}

/**
 * Forgets what was copied here once the system's clipboard holds something newer. Answers false where the user was asked and refused: nobody knows then
 * what they would paste. Where the browser never shows it, the copy stays; Ctrl+V tells what is newer.
 */
export async function dropOldCopy(clipboard: ShellClipboard, read = readClipboard): Promise<boolean> {
  const { mayBeOld, mark } = clipboard;
  if (!mayBeOld || mark === undefined) return true;
  const contents = await read().catch(() => undefined);
  if (!contents) return !(await asksEachTime());
  if (!contents.size) return true;
  const page = contents.get('text/html');
  if (page && copyMark(await page.text()) === mark) clipboard.mayBeOld = false;
  else delete clipboard.snapshot;
  return true;
}

/**
 * Layers that were copied here, or else layers, also of animations, a drawing or a text from elsewhere. Answers which of several pictures couldn't
 * come, and why.
 */
export async function pasteIntoDesign(
  editor: Editor,
  { snapshot }: ShellClipboard,
  isCurrent: () => boolean,
  { place, read = readClipboard, ...options }: DesignPasteOptions = {},
): Promise<string> {
  if (snapshot) {
    editor.pasteSnapshot(snapshot, place, options);
    return '';
  }
  const contents = await read();
  const page = await contents.get('text/html')?.text();
  if (!isCurrent() || (page && pasteLayers(editor, page, place, options))) return '';
  if (contents.has(fileNames)) throw new Error(onlyNames);
  const plainText = (await contents.get('text/plain')?.text()) ?? '';
  const drawing = await drawingOfAnimation(plainText);
  if (drawing) return importDesignFiles(editor, [drawing], isCurrent, place);
  const text = incomingText(plainText);
  const files = text.trim() ? [] : filesOf(contents);
  if (files.length || isSVGMarkup(text)) {
    const drawing = () => new File([text], '', { type: 'image/svg+xml' });
    return importDesignFiles(editor, files.length ? files : [drawing()], isCurrent, place);
  }
  const looks = (await contents.get(copiedTextType)?.text()) ?? '';
  if (!isCurrent() || !text.trim()) return '';
  placeText(editor, editor.textEditing.copiedLetters(plainText, looks) ?? text, place);
  return '';
}

/**
 * Pictures, and files of any kind, which are refused with a reason. A drawing that comes as a text is one of the forms in which a program has copied
 * it. Pictures that are no files have no name of their own.
 */
function filesOf(contents: ClipboardContents): File[] {
  const drawing = contents.get('image/svg+xml');
  const copied = drawing
    ? [drawing]
    : Array.from(contents.values()).filter((each) => isPicture(each) || each instanceof File);
  return copied.map((each) => {
    const isNamed = each instanceof File && !/^image\.\w+$/i.test(each.name);
    return isNamed ? each : new File([each], 'Image', { type: each.type });
  });
}

/** The type of names that stand for copied files. */
const fileNames = 'text/uri-list';

const onlyNames = 'Браузер передал только имя файла. Вставьте файл с клавиатуры или перетащите его на холст.';

/** The user or the browser can keep its clipboard closed. */
const nothingToPaste = 'Сначала скопируйте элементы в этом редакторе.';

/** False where the page has none. */
function pasteLayers(editor: Editor, page: string, place: Point | undefined, options: PasteOptions): boolean {
  try {
    return editor.pasteFromHTML(page, place, options);
  } catch (failure) {
    if (failure instanceof MissingComponentError) throw new Error(withoutComponent);
    throw failure instanceof DamagedFragmentError ? new Error(damagedLayers) : failure;
  }
}

const withoutComponent =
  'Компонент скопированного экземпляра остался в другом файле. Скопируйте его вместе с экземпляром или отсоедините экземпляр от компонента.';

const damagedLayers = 'Скопированные слои пришли повреждёнными. Скопируйте их ещё раз и вставьте снова.';

/** Each question to the browser may be one to the user. */
export async function readClipboard(): Promise<ClipboardContents> {
  const { clipboard } = navigator;
  // Otherwise browsers leave out the comments of a page, in which some programs put their layers.
  const read: ((options: object) => Promise<ClipboardItem[]>) | undefined = clipboard?.read?.bind(clipboard);
  const items = await read?.({ unsanitized: ['text/html'] }).catch(() => undefined);
  if (!items) throw new Error(nothingToPaste);
  const contents = items.flatMap(({ types }, k) => {
    // The others are the same picture in other forms.
    const picture = types.find((type) => isPicture({ type }));
    const wanted = types.filter((type) => type === picture || !isPicture({ type }));
    return wanted.map(async (type) => {
      const content = await items[k].getType(type);
      return [type === picture ? `${type} ${k}` : type, content] as const;
    });
  });
  const found = new Map(await Promise.all(contents));
  const text = found.get('text/plain');
  const lines = found.size === 1 && text ? (await text.text()).trim().split(/[\r\n]+/) : [''];
  // Of copied files browsers tell only the names here. The files come with a press on Ctrl+V.
  const areNames = lines.every((name) => fileKindByName({ name, type: '' }));
  return text && areNames ? new Map([[fileNames, text]]) : found;
}

/** As Firefox and Safari do. Others keep what the user has answered. */
async function asksEachTime(): Promise<boolean> {
  const name = 'clipboard-read' as PermissionName; // not every browser knows it, and so the types don't
  const permission = await navigator.permissions?.query({ name }).catch(() => undefined);
  return navigator.clipboard?.read !== undefined && permission === undefined;
}
