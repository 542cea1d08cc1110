export { createTypingHost } from './createTypingHost';
export { loadTestFonts, readTestFont } from './loadTestFonts';
