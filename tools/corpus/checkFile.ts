import { comparePictures, loadPicture, type PictureDifference, type Size } from './pictures';
import { readers, type Thumbnail } from './readers';

/** A file of a corpus, as the command hands it to the page. */
export interface CorpusFile {
  name: string;
  /** Base64, like the pictures. */
  content: string;
  /** PNG pictures of single frames. */
  pictures: { frame: number; content: string }[];
  /** For a design, what another program finds in it, and the small picture that it has of its first page. */
  list?: string;
  thumbnail?: string | undefined;
}

export interface CorpusAnswer {
  isImported: boolean;
  /** What the file became, or why it was refused. */
  outcome: string;
  milliseconds: number;
  differences: ({ from: string } & PictureDifference)[];
  /** What the studio draws of a design's first page. */
  thumbnail?: Thumbnail;
}

export const endings = Object.keys(readers);

/** Imports a file and compares what the studio draws with the pictures beside it and with a player's. */
export async function checkFile({ name, content, pictures, list, thumbnail }: CorpusFile): Promise<CorpusAnswer> {
  const bytes = Uint8Array.from(atob(content), (letter) => letter.charCodeAt(0));
  const start = performance.now();
  const answer = { milliseconds: 0, differences: [] };
  try {
    const scene = await readers[name.replace(/.*\./, '').toLowerCase()](bytes, list);
    const milliseconds = performance.now() - start;
    const differences: CorpusAnswer['differences'] = [];
    for (const { frame, content } of pictures) {
      const url = pngUrl(content);
      differences.push({
        from: `frame ${frame}`,
        ...(await comparePictures(scene.draw(frame), url, await sizeOf(url))),
      });
    }
    for (const frame of scene.frames) {
      const difference = await comparePictures(scene.draw(frame), scene.drawReference(frame), scene.size);
      differences.push({ from: `${scene.reference} ${frame}`, ...difference });
    }
    const size = thumbnail && (await sizeOf(pngUrl(thumbnail)));
    const drawn = size && (await scene.drawThumbnail?.(size));
    if (drawn) {
      const difference = await comparePictures(pngUrl(drawn.content), pngUrl(thumbnail), size, drawn.ground);
      differences.push({ from: 'thumbnail', ...difference });
    }
    differences.push(...((await scene.compareOutlines?.()) ?? []));
    return { isImported: true, outcome: scene.outcome, milliseconds, differences, ...(drawn && { thumbnail: drawn }) };
  } catch (failure) {
    const outcome = failure instanceof Error ? failure.message : String(failure);
    return { ...answer, isImported: false, outcome, milliseconds: performance.now() - start };
  }
}

function pngUrl(content: string): string {
  return `data:image/png;base64,${content}`;
}

async function sizeOf(url: string): Promise<Size> {
  const { naturalWidth: width, naturalHeight: height } = await loadPicture(url);
  return { width, height };
}
