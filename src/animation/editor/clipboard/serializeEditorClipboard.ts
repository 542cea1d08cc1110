/*
 * Writes a payload as the text that parseEditorClipboard recognises by its format and version, and
 * throws when it is too large.
 */
import { projectLimits, utf8Length } from '#animation/document';
import { clipboardFormat, type EditorClipboardPayload } from './EditorClipboardPayload';

export function serializeEditorClipboard(payload: EditorClipboardPayload): string {
  const text = JSON.stringify({ format: clipboardFormat, version: 1, ...payload });
  // Counted in bytes, not characters: a Cyrillic letter takes two.
  if (utf8Length(text) > projectLimits.bytes) throw new Error('Проект слишком большой (лимит 8 МБ).');
  return text;
}
