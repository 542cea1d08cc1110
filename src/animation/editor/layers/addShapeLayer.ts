/*
 * Builds a layer from a library shape, names and colours it by the number of layers already there,
 * and appends it. Only if that succeeds does the editor show the new layer in the timeline.
 */
import { cutName, insertLibraryShape, shapeGenerators } from '#animation/document';
import { translate } from '#platform';
import { appendLayer } from '../canvas/appendLayer';
import type { Editor } from '../Editor';
import { swatchColors } from './swatchColors';

/** Puts a shape of the library on top of the others, in the next of the quick colours. */
export function addShapeLayer(editor: Editor, shapeId: string): void {
  const { view } = editor.state;
  const count = view.layers.length;
  const shape = insertLibraryShape(shapeId, view);
  const name = translate(shapeGenerators.find(({ id }) => id === shapeId)?.name);
  // With 3 layers the new one takes index 3, and after the last colour the remainder starts over.
  const color = swatchColors[count % swatchColors.length];
  // A shape without a fill keeps it that way and takes the colour as its stroke.
  const layer = {
    ...shape,
    name: cutName(`${name} ${count + 1}`, 140),
    ...(shape.fill === 'none' ? { stroke: color } : { fill: color }),
  };
  if (!appendLayer(editor, layer)) return;
  editor.store.setState({
    revealLayer: { id: layer.id },
    openSheet: null,
    tool: 'select',
    activePanel: 'timeline',
  });
}
