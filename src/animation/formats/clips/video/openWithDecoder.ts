import { BlobSource, Input, MP4, QTFF, VideoSampleSink, WEBM } from 'mediabunny';
import { type OpenVideo, unreadableVideo } from './OpenVideo';

/** Opens a video with the device's decoder, which reads everything once, however many frames are asked for. Nothing where it can't. */
export async function openWithDecoder(file: File): Promise<OpenVideo | undefined> {
  const input = new Input({ source: new BlobSource(file), formats: [MP4, QTFF, WEBM] });
  try {
    const track = await input.getPrimaryVideoTrack();
    if (!track || !(await track.canDecode())) throw new Error(unreadableVideo);
    const start = await track.getFirstTimestamp();
    return {
      width: await track.getDisplayWidth(),
      height: await track.getDisplayHeight(),
      duration: (await track.computeDuration()) - start,
      async *framesAt(times) {
        try {
          for await (const frame of new VideoSampleSink(track).samplesAtTimestamps(times.map((time) => start + time))) {
            if (!frame) throw new Error('A frame is missing.');
            yield (context, width, height) => {
              frame.draw(context, 0, 0, width, height);
              frame.close();
            };
          }
        } catch (cause) {
          throw new Error(unreadableVideo, { cause });
        }
      },
      close: () => input.dispose(),
    };
  } catch {
    // The browser's player may still know the file.
    input.dispose();
    return;
  }
}
