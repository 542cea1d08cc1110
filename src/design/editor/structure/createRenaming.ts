/*
 * Renames one layer or the whole selection. Both ways end in renameNode, which offers the name to
 * renameVariant first and writes it itself only when that declines. The preview uses the same
 * renamedLayers, so it shows the names that renaming then tries to give.
 */
import type { Variants } from '../components/createVariants';
import type { EditorContext } from '../core/EditorContext';
import { writeLayer } from '../update/writeLayer';
import { layerName, type RenamePattern, renamedLayers } from './renameLayers';

/** New names for layers. Those of variants also say their values. */
export function createRenaming(context: EditorContext, { renameVariant }: Pick<Variants, 'renameVariant'>) {
  const { selectedNodes, recordStep } = context;

  function renameNode(id: string, text: string): void {
    const node = context.graph.getNode(id);
    const name = node && layerName(text, node.type);
    // An empty or unchanged name ends here, before a step is recorded.
    if (!name || name === node.name || renameVariant(id, name)) return;
    recordStep('Rename', () => void writeLayer(context.graph, id, { name }));
  }

  return {
    renameNode,
    previewRenameSelected: (pattern: RenamePattern) => renamedLayers(selectedNodes(), pattern),
    renameSelected(pattern: RenamePattern): void {
      recordStep('Rename selection', () => {
        for (const [id, name] of renamedLayers(selectedNodes(), pattern).names) renameNode(id, name);
      });
    },
  };
}
