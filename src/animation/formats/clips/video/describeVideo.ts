import { videoInput } from './videoInput';

interface VideoDescription {
  /** Frames in a second, on average. */
  fps: number;
  isTransparent: boolean;
}

/** What a video's file says of its frames; nothing where only the browser's player knows it. */
export async function describeVideo(file: File): Promise<VideoDescription | undefined> {
  const input = videoInput(file);
  try {
    const track = await input.getPrimaryVideoTrack();
    if (!track) return undefined;
    const { averagePacketRate } = await track.computePacketStats(100);
    return { fps: averagePacketRate, isTransparent: Boolean(await track.canBeTransparent()) };
  } catch {
    return undefined;
  } finally {
    input.dispose();
  }
}
