import { EncodedPacketSink, type InputVideoTrack, VideoSampleSink } from 'mediabunny';
import { withOldColors } from '../../video/withOldColors';
import { type OpenVideo, unreadableVideo } from './OpenVideo';
import { videoInput } from './videoInput';

/** Opens a video with the device's decoder, which reads everything once, however many frames are asked for. Nothing where it can't. */
export async function openWithDecoder(file: File): Promise<OpenVideo | undefined> {
  const input = videoInput(file);
  const track = await input.getPrimaryVideoTrack().catch(() => undefined);
  if (track === null) {
    input.dispose();
    throw new Error('В этом файле нет видео, а звук добавить нельзя: фильмы здесь без звука.');
  }
  try {
    if (!track || !(await track.canDecode())) throw new Error(unreadableVideo);
    await showColorsAsPlayersDo(track);
    // What lies before 0 was cut off, and is there only because later frames are made from it.
    const start = Math.max(0, await track.getFirstTimestamp());
    const end = (await track.computeDuration()) || (await endOfWhatIsThere(track));
    return {
      width: await track.getDisplayWidth(),
      height: await track.getDisplayHeight(),
      duration: end - start,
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

/** Files that don't say how their colours are meant are read as players read them: small ones as television of old, others as HD. */
async function showColorsAsPlayersDo(track: InputVideoTrack): Promise<void> {
  const config = await track.getDecoderConfig();
  if (!config || config.colorSpace?.matrix) return;
  const standard = (await track.getDisplayHeight()) < 720 ? 'smpte170m' : 'bt709';
  const colorSpace = { primaries: standard, transfer: standard, matrix: standard, fullRange: false } as const;
  const settings = { ...config, colorSpace: { ...colorSpace, ...marksOf(config.colorSpace) } };
  // Firefox listens only to what H.264 itself says.
  const isOldH264 = standard === 'smpte170m' && config.codec.startsWith('avc1') && !settings.colorSpace.fullRange;
  if (isOldH264 && config.description) settings.description = withOldColors(config.description);
  // What reads the samples asks the track for its decoder's settings.
  track.getDecoderConfig = async () => settings;
}

function marksOf(colorSpace: VideoColorSpaceInit = {}): VideoColorSpaceInit {
  return Object.fromEntries(Object.entries(colorSpace).filter(([, mark]) => mark !== null && mark !== undefined));
}

/** Where the last frame ends that a file still holds whose end was cut off. */
async function endOfWhatIsThere(track: InputVideoTrack): Promise<number> {
  let end = 0;
  for await (const { timestamp, duration } of new EncodedPacketSink(track).packets(undefined, undefined, {
    metadataOnly: true,
  }))
    end = Math.max(end, timestamp + duration);
  return end;
}
