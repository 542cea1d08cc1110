import { largestClipboard } from './EditorClipboardPayload';

/** The object that the text describes; nothing for any other text, and for one too long to be a project. */
export function readJsonRecord(text: string): Record<string, unknown> | undefined {
  if (text.length > largestClipboard) return;
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : undefined;
  } catch {
    return;
  }
}
