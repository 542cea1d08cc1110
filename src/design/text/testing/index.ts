export { loadTestFonts, readTestFont } from './loadTestFonts';
