import { BlobSource, Input, MP4, QTFF, WEBM } from 'mediabunny';

/** A video's file as something to read from, without the browser's player. */
export function videoInput(file: File): Input {
  return new Input({ source: new BlobSource(file), formats: [MP4, QTFF, WEBM] });
}
