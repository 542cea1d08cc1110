/*
 * Turns what the browser hands over in a paste into layers, keys, effects or a notice.
 * pasteIntoEditor takes the event, pasteCopied waits for a running import, and pastingOf chooses
 * the action by what is on the clipboard: files, then a page of the design, then text as SVG,
 * Lottie or the editor's own payload. Own layers are fitted to the place and the length of the
 * view first, and then committed in one step.
 */
import { type AnimationProject, keysWithin, mapLayerTracks, projectLimits, timeOfLayers } from '#animation/document';
import { identity } from '#basics';
import { copiedFiles, isDesignPage, isTextEntryTarget } from '#platform';
import type { CopiedKeys } from '../AnimationEditorState';
import { isSessionClosed } from '../collaboration/sessionState';
import type { Editor } from '../Editor';
import { addToView } from '../imports/addToView';
import { commitReadable, importIntoView, longerNotice, untilImported } from '../imports/importIntoView';
import { readLottie } from '../imports/readLottie';
import { readSvg } from '../imports/readSvg';
import { fitsByCoordinates, withSamePlaces } from '../imports/withSamePlaces';
import { chosenLayers } from '../layers/chosenLayers';
import { cutKeysNotice } from '../layers/cutKeysNotice';
import { whileShown } from '../layers/whileShown';
import { wayOfTexts } from '../shapes/searchAdvice';
import { clipboardType, type EditorClipboardPayload } from './EditorClipboardPayload';
import { canvasArea } from './editorElements';
import { isLottieJson, isSvgText } from './foreignTexts';
import { isEditorClipboardEvent } from './isEditorClipboardEvent';
import { parseEditorClipboard } from './parseEditorClipboard';
import { placeInFilm } from './placeInFilm';
import { withLaterLayers } from './withLaterLayers';

export function createPasting(editor: Editor) {
  /** Adds what was copied, or says why it can't. */
  async function pasteCopied(copied: DataTransfer): Promise<void> {
    if (editor.state.isReadOnly || isSessionClosed(editor)) return;
    // The browser takes it back while the paste waits.
    const paste = pastingOf(editor, copied);
    // Checked again after each wait, because another waiting paste may have started its import
    // meanwhile. If untilImported answers false, the paste is dropped.
    while (editor.state.importing) if (!(await untilImported(editor))) return;
    try {
      await paste();
    } catch (failure) {
      editor.screen.notifyFailure(failure);
    }
  }

  return {
    pasteCopied,

    /** Answers a paste of the window. */
    async pasteIntoEditor(event: ClipboardEvent): Promise<void> {
      const { clipboardData } = event;
      if (!clipboardData || !isEditorClipboardEvent(editor, event)) return;
      // Has to come before the first await: once the dispatch is over, the browser's own paste can
      // no longer be prevented.
      event.preventDefault();
      // The next keys are for what was pasted.
      if (isTextEntryTarget(document.activeElement)) canvasArea(editor)?.focus({ preventScroll: true });
      await pasteCopied(clipboardData);
    },
  };
}

/** What is to be done with what was copied. */
function pastingOf(editor: Editor, copied: DataTransfer): () => unknown {
  const { imports, layers, screen } = editor;
  const { files } = copiedFiles(copied);
  // Files win over any text that was copied along with them.
  if (files.length) return () => imports.importFiles(files);
  if (isDesignPage(copied.getData('text/html'))) return () => screen.notify(copiedInDesign);
  // The first type with more than blanks counts. Own copies carry the same text under
  // clipboardType and text/plain, so they are found even if only the plain one arrives.
  const text = textTypes.map((type) => copied.getData(type)).find((each) => each?.trim());
  if (!text) return () => screen.notify('Вставлять нечего. Скопируйте слой, ключ или SVG.');
  const foreign = isSvgText(text) ? pasteSvg : isLottieJson(text) ? pasteLottie : undefined;
  // SVG and Lottie are imported asynchronously, and the selection changes only if something was
  // added.
  if (foreign)
    return async () => {
      const added = await foreign(editor, text);
      if (added) layers.selectAdded(added);
    };
  return () => {
    const payload = parseEditorClipboard(text);
    if (payload) pastePayload(editor, payload);
    else screen.notify(wayOfTexts());
  };
}

const copiedInDesign =
  'Скопированы слои дизайна. Нажмите в дизайне «Анимировать», скопируйте слои из новой анимации и вставьте их сюда.';

const textTypes = [clipboardType, 'text/plain', 'image/svg+xml'];

function pasteSvg(editor: Editor, text: string) {
  return importIntoView(editor, async (view, work) => {
    if (text.length > projectLimits.bytes) throw new Error('Файл больше 8 МБ.');
    return readSvg(editor, work, text, view);
  });
}

function pasteLottie(editor: Editor, text: string) {
  return importIntoView(editor, async (view, work) =>
    addToView(editor, view, withSamePlaces(await readLottie(work, text), view)),
  );
}

function pastePayload(editor: Editor, payload: EditorClipboardPayload): void {
  if (payload.kind === 'effectKey') editor.keys.pasteEffectKey(payload);
  else if (payload.kind === 'effects') editor.layers.pasteEffects(payload.effects);
  else if (payload.kind === 'key') pasteKeys(editor, payload);
  else if (payload.project.layers.length) pasteLayers(editor, payload);
}

/** Keys of several layers go back to these, others to all chosen layers, at the playhead; a single one, when a key is selected there, to that key's property. */
function pasteKeys(editor: Editor, copied: CopiedKeys): void {
  const { selectedKeys, time } = editor.state;
  // Without a list of keys, the single key becomes one. For example, an x key pasted while a
  // rotation key is selected goes to rotation; with no key selected it goes to x.
  const { key, ofLayers, keys = [{ key, property: selectedKeys.at(-1)?.property ?? copied.property }] } = copied;
  const chosen = chosenLayers(editor.state).map(({ id }) => ({ layerId: id, keys }));
  // Keys that know their layers ignore the chosen ones, so they can be pasted with nothing
  // selected.
  if (ofLayers || chosen.length) editor.keys.pasteKeysOfLayers(ofLayers ?? chosen, time);
  else editor.screen.notify('Выберите слой, на который вставить ключ.');
}

function pasteLayers(editor: Editor, payload: EditorClipboardPayload & { kind: 'layers' }): void {
  const { view } = editor.state;
  const { home } = payload;
  const here = placeInFilm(editor.state);
  // Without a place on both sides, undefined equals undefined three times: that counts as the same
  // film, and there stays undefined.
  const isSameFilm = (['id', 'width', 'height'] as const).every((field) => here?.[field] === home?.[field]);
  const copied = shownIn(view, payload.project);
  const isKept = !payload.isWhole && fitsByCoordinates(copied, view, payload.time, home);
  const there = isSameFilm ? here?.matrix : isKept ? identity : undefined;
  const placed = withSamePlaces(copied, view, payload.time, home, there);
  // Within one film the layers keep their moment: a start of 2 where they were copied and 0.5 here
  // shift them by 1.5.
  const timed = isSameFilm ? withLaterLayers(placed, (home?.start ?? 0) - (here?.start ?? 0), view) : placed;
  // timed is kept beside fitting, because the notice about cut keys compares the two.
  const fitting = withoutLateKeys(timed, view);
  const next = addToView(editor, view, fitting, !payload.isWhole);
  // If the commit is refused, playback and selection stay as they were.
  if (!commitReadable(editor, next, 'Вставка')) return;
  const news = [cutKeysNotice(timed.layers, fitting.layers), longerNotice(view, next)].filter(Boolean).join('. ');
  if (news) editor.screen.notify(news);
  editor.playback.stopPlayback();
  // New layers are appended, so those behind the old count are the pasted ones. view is still the
  // state before the commit.
  editor.layers.selectAdded(next.layers.slice(view.layers.length));
}

/** What was copied, for a view that would get longer by it: groups bring no more time along than they show something. */
function shownIn({ duration }: AnimationProject, copied: AnimationProject): AnimationProject {
  // A copy that fits is left alone, even where its groups last longer than what they show.
  if (copied.duration <= duration) return copied;
  const layers = copied.layers.map((layer) => whileShown(layer, copied));
  return { ...copied, duration: timeOfLayers(layers), layers };
}

/** Keys behind the ends of their layers don't make the view longer: nobody sees them. */
function withoutLateKeys(film: AnimationProject, { duration }: AnimationProject): AnimationProject {
  // Nothing is cut unless the film would outlast the view. Then keys stay up to the later of the
  // view's end and the layer's: in a view of 5, a layer that ends at 8 keeps keys up to 8, one
  // that ends at 3 up to 5.
  if (film.duration <= duration) return film;
  const layers = film.layers.map((layer) =>
    mapLayerTracks(layer, (track) => keysWithin(track, Math.max(duration, layer.outPoint))),
  );
  return { ...film, duration: timeOfLayers(layers), layers };
}
