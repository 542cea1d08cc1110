export { readDesign } from '../fig/import/readDesign';
export { createFigFile, createFigPackage } from './createFigFile';
export { createFigRecords, guid, layer, path } from './createFigRecords';
export { decodeFigFile } from './decodeFigFile';
export { designDifferences } from './designDifferences';
