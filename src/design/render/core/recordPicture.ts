import type { Canvas, CanvasKit, SkPicture } from 'canvaskit-wasm';

/**
 * What `draw` does, to be drawn again. The picture has measured how far that reaches, and leaves out what lies outside the view when it is
 * played. `bounds` are for what has no end of its own. The caller frees the picture.
 */
export function recordPicture(
  drawing: CanvasKit,
  draw: (canvas: Canvas) => void,
  bounds: ArrayLike<number> = everything,
): SkPicture {
  const recorder = new drawing.PictureRecorder();
  try {
    draw(recorder.beginRecording(Array.from(bounds), true));
    return recorder.finishRecordingAsPicture();
  } finally {
    recorder.delete();
  }
}

const everything = [-1e7, -1e7, 1e7, 1e7];
