import type { FigPackage } from './compressFigDataSync';

/** Has the app around the page pack a .fig file, where it offers that. */
export async function packOnDesktopHost(parts: FigPackage): Promise<Uint8Array | undefined> {
  const { images = [], figKiwiVersion } = parts;
  const file = await globalThis.BrindlarcWindow?.build_fig_file?.({
    schemaDeflated: [...parts.schemaDeflated],
    kiwiData: [...parts.kiwiData],
    thumbnailPng: [...parts.thumbnailPNG],
    metaJson: parts.metaJSON,
    images: images.map(({ name, data }) => ({ name, data: [...data] })),
    ...(figKiwiVersion !== undefined && { figKiwiVersion }),
  });
  return file && Uint8Array.from(file);
}
