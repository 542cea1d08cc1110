export { readDesign } from '../fig/import/readDesign';
export { createFigFile } from './createFigFile';
export { guid, layer, path } from './createFigRecords';
export { decodeFigFile } from './decodeFigFile';
export { designDifferences } from './designDifferences';
export { recordDifferences } from './recordDifferences';
