import { getSizingMode, possibleSizingModes, type SizingMode, sizingModeChange } from '#design/scene';
import { translate } from '#platform';
import { SelectField } from '#platform/ui';
import type { InspectedLayers } from '../InspectedLayers';
import { translated } from '../translated';

/** What gives layers in an auto layout their width and height. */
export function SizingSelects({ layers: { editor, edits, node, nodes } }: { layers: InspectedLayers }) {
  const { graph } = editor;
  const possible = possibleSizingModes(node);
  return axes.map(({ axis, name }) => {
    const edit = edits(
      'Edit properties',
      () => (mode: SizingMode) => nodes.map((each) => [each.id, sizingModeChange(graph, each, axis, mode)] as const),
    );
    return (
      <SelectField
        key={axis}
        aria-label={translate(name)}
        options={translated(modes).filter(({ id }) => possible.includes(id))}
        value={getSizingMode(graph, node, axis)}
        onChange={edit.set}
      />
    );
  });
}

const axes = [
  { axis: 'HORIZONTAL', name: 'Ширина в автолейауте' },
  { axis: 'VERTICAL', name: 'Высота в автолейауте' },
] as const;

const modes = [
  { id: 'FIXED', name: 'Фиксированный' },
  { id: 'HUG', name: 'По содержимому' },
  { id: 'FILL', name: 'Заполнить' },
] as const;
