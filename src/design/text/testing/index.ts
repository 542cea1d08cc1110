export { loadTestFonts } from './loadTestFonts';
