export { createFigFile, createFigPackage } from './createFigFile';
export { decodeFigFile } from './decodeFigFile';
