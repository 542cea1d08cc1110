import { bytesToBase64 } from '#platform';

/** An encoded picture as the text that a project holds. */
export async function pictureUrl(picture: Blob): Promise<string> {
  return `data:${picture.type};base64,${bytesToBase64(new Uint8Array(await picture.arrayBuffer()))}`;
}
