import { useEffect, useState } from 'react';
import { findImageHeader, findPngNotes } from '#basics';
import { getDesignPicture } from './designPictures';
import { type CloudState, getCloudPicture } from './sharedPictures';

/** What a design looks like, as far as this device has shown it. */
export interface ShownPicture {
  readonly address: string;
  /** On the canvas. */
  readonly width: number;
  readonly height: number;
  /** Where that begins, if one knows it. */
  readonly place?: Readonly<{ x: number; y: number }> | undefined;
  /** The colour of its page, if one knows it. */
  readonly ground?: string;
}

/** A design's picture; null once one knows that there is none. Another state of it has a new one; until that is read, the one before stays. */
export function useDesignPicture(id: string, scope: string, cloud?: CloudState): ShownPicture | null | undefined {
  const [picture, setPicture] = useState(() => {
    const known = shown.get(nameOf(id, scope, cloud));
    return known === null ? null : known?.picture;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: how the server has it is told anew with each drawing
  useEffect(() => {
    let isGone = false;
    readPicture(id, scope, cloud).then((read) => {
      if (!isGone) setPicture(read);
    });
    return () => {
      isGone = true;
    };
  }, [id, scope, cloud?.userId, cloud?.isNewer]);
  return picture;
}

/** Has it there when somebody wants to see it. */
export async function readPictureAhead(id: string, scope: string): Promise<void> {
  await readPicture(id, scope);
  await shown
    .get(nameOf(id, scope))
    ?.image.decode()
    .catch(() => {}); // its card stays without a picture
}

async function readPicture(id: string, scope: string, cloud?: CloudState): Promise<ShownPicture | null> {
  const name = nameOf(id, scope, cloud);
  const kept = cloud?.isNewer ? undefined : await getDesignPicture(id, scope);
  const bytes = kept ?? (cloud && (await getCloudPicture(id, scope, cloud.userId)));
  const [oldest = name] = shown.size < mostShown ? [] : shown.keys();
  for (const left of new Set([oldest, name])) {
    URL.revokeObjectURL(shown.get(left)?.picture.address ?? '');
    shown.delete(left);
  }
  const read = bytes ? heldPicture(bytes) : null;
  shown.set(name, read);
  return read?.picture ?? null;
}

function nameOf(id: string, scope: string, cloud?: CloudState): string {
  return `${scope} ${id} ${cloud?.isNewer ? 'cloud' : ''}`;
}

/**
 * Pictures that were shown, so that those who come back have them in their first frame; null for designs without one. The browser forgets an
 * image that nobody holds.
 */
const shown = new Map<string, { image: HTMLImageElement; picture: ShownPicture } | null>();

const mostShown = 60;

function heldPicture(bytes: Uint8Array) {
  const image = new Image();
  image.src = URL.createObjectURL(new Blob([bytes.slice()], { type: 'image/png' }));
  return { image, picture: { address: image.src, ...onCanvas(bytes) } };
}

/** Pictures that other programs have left in a file don't say how large the page is. */
function onCanvas(bytes: Uint8Array): Omit<ShownPicture, 'address'> {
  const { width, height } = findImageHeader(bytes) ?? { width: 1, height: 1 };
  const notes = findPngNotes(bytes);
  const scale = notes?.scale ?? Math.max(width, height) / usualSide;
  return {
    width: width / scale,
    height: height / scale,
    ...(notes && { ground: `rgb(${notes.ground})`, place: notes.place }),
  };
}

const usualSide = 2000;
