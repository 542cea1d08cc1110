import { type AnimationProject, type LayerEffect, projectLimits } from '#animation/document';
import { isLargerThan } from '#basics';
import type { CopiedEffectKey, CopiedKeys } from '../AnimationEditorState';
import type { FilmPlace } from './placeInFilm';

/**
 * What the editor copies: layers, with the compositions that they show, as a project of their own, where the playhead stood, and how they lie in their film;
 * keys; or effects. The text of a project's file is `isWhole`.
 */
export type EditorClipboardPayload =
  | { kind: 'layers'; project: AnimationProject; time?: number; home?: FilmPlace; isWhole?: true }
  | ({ kind: 'key' } & CopiedKeys)
  | ({ kind: 'effectKey' } & CopiedEffectKey)
  | { kind: 'effects'; effects: readonly LayerEffect[] };

export const clipboardFormat = 'frestovane-clipboard';

/** The same text travels as plain text too, so that it can be pasted anywhere. */
export const clipboardType = 'application/x-frestovane-clipboard+json';

/** Bytes of copied text: a whole project, and what says that it was copied. */
export const largestClipboard = projectLimits.bytes + 600;

export function serializeEditorClipboard(payload: EditorClipboardPayload): string {
  const text = JSON.stringify({ format: clipboardFormat, version: 1, ...payload });
  if (isLargerThan(text, largestClipboard)) throw new Error('Проект слишком большой (лимит 8 МБ).');
  return text;
}
