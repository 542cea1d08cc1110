import { z } from 'zod';
import { base64ToBytes, bytesToBase64 } from '#basics';

/** How a copied piece of a design stands in the HTML of a clipboard, so that other design programs know it. */
export interface ClipboardPage {
  /** A document as in a .fig file. */
  readonly design: Uint8Array;
  readonly meta: ClipboardMeta;
}

export type ClipboardMeta = z.infer<typeof clipboardMeta>;

const ownSizing = z.enum(['HUG', 'FIXED']);

/** How a layer got its width and height in the auto layout that it lay in, and would get them by itself: other programs see those as fixed. */
const givenSizing = z.object({
  parentId: z.string(),
  layoutMode: z.enum(['NONE', 'HORIZONTAL', 'VERTICAL', 'GRID']),
  modes: z
    .array(z.tuple([z.enum(['HORIZONTAL', 'VERTICAL']), z.enum(['FILL', 'HUG', 'FIXED'])]).readonly())
    .length(2)
    .readonly(),
  own: z.object({ primaryAxisSizing: ownSizing, counterAxisSizing: ownSizing }),
});

const clipboardMeta = z.object({
  fileKey: z.string(),
  pasteID: z.number(),
  dataType: z.string(),
  /** Of each copied layer; null where it lay freely. Only the studio says it. */
  sizing: z.array(givenSizing.nullable()).optional().catch(undefined),
});

export function writeClipboardPage({ design, meta }: ClipboardPage): string {
  const { fileKey, pasteID, dataType, sizing } = meta;
  const about = new TextEncoder().encode(JSON.stringify({ fileKey, pasteID, dataType, sizing }));
  const hidden = (name: string, mark: string, bytes: Uint8Array) =>
    `<span data-${name}="<!--(${mark})${bytesToBase64(bytes)}(/${mark})-->"></span>`;
  return `<meta charset='utf-8'>${hidden('metadata', 'figmeta', about)}${hidden('buffer', 'figma', design)}`;
}

/** Another text for each copy; undefined for HTML that holds no design. */
export function copyMark(html: string): string | undefined {
  return /\(figmeta\)(.*?)\(\/figmeta\)/.exec(html)?.[1];
}

/** null for HTML that holds no design. */
export function readClipboardPage(html: string): ClipboardPage | null {
  const about = copyMark(html);
  const [, design] = /\(figma\)(.*?)\(\/figma\)/s.exec(html) ?? [];
  if (about === undefined || design === undefined) return null;
  const [aboutBytes, designBytes] = [about, design].map((text) => base64ToBytes(text, mostBytes));
  if (!aboutBytes || !designBytes) throw new TypeError('Invalid Base64 string');
  const meta = clipboardMeta.safeParse(parseJson(new TextDecoder().decode(aboutBytes)));
  return meta.success ? { design: designBytes, meta: meta.data } : null;
}

const mostBytes = 64 * 1024 * 1024;

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
