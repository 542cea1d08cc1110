/*
 * Renders one sizing select for the width and one for the height, both reading and changing the
 * mode through the scene's sizing functions.
 */
import { getSizingMode, possibleSizingModes, type SizingMode, sizingModeChange } from '#design/scene';
import { translate } from '#platform';
import { PropertySelect } from '../fields/PropertySelect';
import type { InspectedLayers } from '../InspectedLayers';
import { translated } from '../translated';

/** What gives layers in an auto layout their width and height. */
export function SizingSelects({ layers: { editor, nodes, shared, editEach } }: { layers: InspectedLayers }) {
  const { graph } = editor;
  // A mode is offered when all the layers can take it, so a single layer that cannot hug its
  // content removes that choice for the whole selection. The axis plays no part in this test.
  const isPossible = (mode: SizingMode) => nodes.every((node) => possibleSizingModes(node).includes(mode));
  return axes.map(({ axis, name }) => {
    return (
      <PropertySelect
        key={axis}
        aria-label={translate(name)}
        options={translated(modes).filter(({ id }) => isPossible(id))}
        value={shared((node) => getSizingMode(graph, node, axis))}
        onChange={editEach((node, mode: SizingMode) => sizingModeChange(graph, node, axis, mode)).set}
      />
    );
  });
}

/**
 * The axis is both the React key and the argument that tells the sizing functions which side is
 * meant.
 */
const axes = [
  { axis: 'HORIZONTAL', name: 'Ширина в автолейауте' },
  { axis: 'VERTICAL', name: 'Высота в автолейауте' },
] as const;

const modes = [
  { id: 'FIXED', name: 'Фиксированный' },
  { id: 'HUG', name: 'По содержимому' },
  { id: 'FILL', name: 'Заполнить' },
] as const;
