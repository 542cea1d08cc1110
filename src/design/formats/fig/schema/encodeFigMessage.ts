import { ByteBuffer } from '../../kiwi/ByteBuffer';
import type { KiwiCodec } from '../../kiwi/KiwiCodec';
import type { Message } from './FigRecords';

/** The message of a file that is written. U+0000, which a text of other programs may have brought, would end it there. */
export function encodeFigMessage(codec: KiwiCodec, message: Message): Uint8Array {
  const buffer = new TextSafeBuffer();
  codec.encodeMessage(message, buffer);
  return buffer.toUint8Array();
}

/** Another character that nobody sees takes its place, so that the styles behind it stay with their letters. */
export class TextSafeBuffer extends ByteBuffer {
  override writeString(text: string): void {
    super.writeString(text.replaceAll('\0', '\u200b'));
  }
}
