import { loadDrawingLibrary, releasing } from '#platform/drawing';
import { drawPixels } from '#platform/drawing/testing';

/** Frames of a Lottie document as the player of the drawing library shows them: four bytes a pixel, like those of `CppPlayer`. */
export async function playInSkia(document: string, frames: readonly number[]): Promise<Uint8Array[]> {
  const library = await loadDrawingLibrary();
  return releasing((own) => {
    const player = library.MakeAnimation(document);
    if (!player) throw new Error('The player refuses the document.');
    own(player);
    const [width, height] = player.size();
    return frames.map((frame) => {
      player.seekFrame(frame);
      const { bytes } = drawPixels(library, width, height, (canvas) =>
        player.render(canvas, library.LTRBRect(0, 0, width, height)),
      );
      return bytes.map((_, k) => {
        const pixel = k - (k % 4);
        return k % 4 === 3 ? bytes[k] : Math.round((bytes[pixel + 2 - (k % 4)] * bytes[pixel + 3]) / 255);
      });
    });
  });
}
