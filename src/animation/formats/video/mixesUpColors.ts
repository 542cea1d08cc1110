import {
  BufferSource,
  BufferTarget,
  CanvasSource,
  Input,
  MATROSKA,
  MkvOutputFormat,
  Output,
  VideoSampleSink,
} from 'mediabunny';
import type { VideoCodec } from './videoSize';

/** Whether this browser encodes the colours of old television and calls them HD's, as Firefox does: green then comes back darker. */
export async function mixesUpColors(codec: VideoCodec): Promise<boolean> {
  try {
    const green = await greenAfterEncoding(codec);
    return green !== undefined && green < 235;
  } catch (failure) {
    // Some devices encode no picture as small as this one, and the film none the less.
    console.warn('The colours of films could not be checked:', failure);
    return false;
  }
}

/** How green a green picture comes back, up to 255. Nothing where the browser can't play what it has encoded. */
async function greenAfterEncoding(codec: VideoCodec): Promise<number | undefined> {
  const canvas = new OffscreenCanvas(64, 64);
  const context = canvas.getContext('2d', { alpha: false });
  if (!context) return undefined;
  context.fillStyle = '#00ff00';
  context.fillRect(0, 0, 64, 64);
  const target = new BufferTarget();
  const output = new Output({ format: new MkvOutputFormat(), target });
  const source = new CanvasSource(canvas, { codec, bitrate: 1_000_000 });
  output.addVideoTrack(source);
  await output.start();
  await source.add(0, 1);
  await output.finalize();
  if (!target.buffer) return undefined;
  const input = new Input({ source: new BufferSource(target.buffer), formats: [MATROSKA] });
  const track = await input.getPrimaryVideoTrack();
  if (!track || !(await track.canDecode())) return undefined;
  const frame = await new VideoSampleSink(track).getSample(0);
  if (!frame) return undefined;
  frame.draw(context, 0, 0);
  frame.close();
  return context.getImageData(32, 32, 1, 1).data[1];
}
