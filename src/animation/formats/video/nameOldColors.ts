import type { EncodedPacket } from 'mediabunny';
import type { VideoCodec } from './videoSize';
import { withOldColors } from './withOldColors';

/** Says in a film that its colours are those of old television. Some players ask the file, others the codec. */
export function nameOldColors(codec: VideoCodec, { type, data }: EncodedPacket, config?: VideoDecoderConfig): void {
  if (config) {
    config.colorSpace = { matrix: 'smpte170m', primaries: 'smpte170m', transfer: 'smpte170m', fullRange: false };
    if (codec === 'avc' && config.description) config.description = withOldColors(config.description);
  }
  // A key frame of VP9 has its colours in its fifth byte.
  if (codec === 'vp9' && type === 'key') data[4] = (data[4] & 31) | (1 << 5);
  if (codec === 'avc' && type === 'key') dropSettings(data);
}

/** Key frames of H.264 can bring the old settings along, which would win over those of the file. As filling, they are passed over. */
function dropSettings(frame: Uint8Array): void {
  const view = new DataView(frame.buffer, frame.byteOffset, frame.byteLength);
  for (let at = 0; at + 4 < frame.length; at += 4 + view.getUint32(at))
    if ((frame[at + 4] & 31) === 7) frame[at + 4] = 12;
}
