/*
 * Returns two buttons, one for each axis, as a bare list for the caller to place. The ids are
 * taken from the editor at render time, and the same ids decide whether the buttons are enabled
 * and are then distributed on a press.
 */
import { ColumnsIcon } from '@phosphor-icons/react/dist/csr/Columns';
import { RowsIcon } from '@phosphor-icons/react/dist/csr/Rows';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { movableIds } from '../../commands/DesignCommand';
import type { InspectedLayers } from '../InspectedLayers';

interface DistributeButtonsProps {
  layers: InspectedLayers;
  /** Beside other icons. */
  asIcons?: boolean;
}

/** Makes the gaps between three layers or more equal. */
export function DistributeButtons({ layers: { act, editor }, asIcons = false }: DistributeButtonsProps) {
  const ids = movableIds(editor);
  // The check doesn't depend on the axis, so both buttons share it.
  const disabled = !editor.canDistributeNodes(ids);
  return ways.map(({ axis, name, shortName, Icon }) => {
    // Both looks get the same behaviour from here; they differ only in an icon with the long name
    // or the short name as text.
    const press = { disabled, onClick: () => act(() => editor.distributeNodes(ids, axis)) };
    return asIcons ? (
      <IconButton key={axis} label={translate(name)} {...press}>
        <Icon />
      </IconButton>
    ) : (
      <Button key={axis} {...press}>
        {translate(shortName)}
      </Button>
    );
  });
}

/**
 * The axis is also the React key, and its value goes to the editor as it stands.
 */
const ways = [
  { axis: 'horizontal', name: 'Распределить по горизонтали', shortName: 'Распределить по X', Icon: ColumnsIcon },
  { axis: 'vertical', name: 'Распределить по вертикали', shortName: 'Распределить по Y', Icon: RowsIcon },
] as const;
