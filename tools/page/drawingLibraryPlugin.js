const nothing = '\0nothing';

/**
 * The drawing library can read its files in Node, too. The page has no use for that.
 * @returns {import('vite').Plugin}
 */
export function drawingLibraryPlugin() {
  return {
    name: 'frestovane-drawing-library',
    enforce: 'pre',
    resolveId: (id, importer) => (/^(?:fs|path)$/.test(id) && importer?.includes('canvaskit') ? nothing : null),
    load: (id) => (id === nothing ? 'export default {}' : null),
  };
}
