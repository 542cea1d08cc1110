import { hexByte } from '../../svg/style/applyOpacityToColor';

/** "#" and two lowercase hexadecimal digits for each component from 0 to 1. */
export function colorToHex(components: readonly number[]): string {
  return `#${components.map((share) => hexByte(share * 255)).join('')}`;
}
