/*
 * Pairs command ids with icon components and derives from the pairs the type of ids that menus and
 * buttons accept. `satisfies` checks that each key is a known command id and each value an icon,
 * yet keeps the exact keys, which a plain type annotation would widen to all commands.
 * `DesignCommandId` is imported as a type only, so this module doesn't load the command table when
 * it runs. Two commands may share an icon, as 'component' and 'combine-variants' do, or
 * 'main-component' and 'zoom-selection'.
 */
import type { Icon } from '@phosphor-icons/react';
import { ArrowDownIcon } from '@phosphor-icons/react/dist/csr/ArrowDown';
import { ArrowLineDownIcon } from '@phosphor-icons/react/dist/csr/ArrowLineDown';
import { ArrowLineUpIcon } from '@phosphor-icons/react/dist/csr/ArrowLineUp';
import { ArrowUpIcon } from '@phosphor-icons/react/dist/csr/ArrowUp';
import { ArrowUUpLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpLeft';
import { ArrowUUpRightIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpRight';
import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import { BoundingBoxIcon } from '@phosphor-icons/react/dist/csr/BoundingBox';
import { CircleDashedIcon } from '@phosphor-icons/react/dist/csr/CircleDashed';
import { CircleHalfIcon } from '@phosphor-icons/react/dist/csr/CircleHalf';
import { ClipboardTextIcon } from '@phosphor-icons/react/dist/csr/ClipboardText';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { CornersOutIcon } from '@phosphor-icons/react/dist/csr/CornersOut';
import { CrosshairSimpleIcon } from '@phosphor-icons/react/dist/csr/CrosshairSimple';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { DiamondsFourIcon } from '@phosphor-icons/react/dist/csr/DiamondsFour';
import { ExcludeIcon } from '@phosphor-icons/react/dist/csr/Exclude';
import { EyeIcon } from '@phosphor-icons/react/dist/csr/Eye';
import { FlipHorizontalIcon } from '@phosphor-icons/react/dist/csr/FlipHorizontal';
import { FlipVerticalIcon } from '@phosphor-icons/react/dist/csr/FlipVertical';
import { FloppyDiskIcon } from '@phosphor-icons/react/dist/csr/FloppyDisk';
import { HashIcon } from '@phosphor-icons/react/dist/csr/Hash';
import { IntersectIcon } from '@phosphor-icons/react/dist/csr/Intersect';
import { LinkBreakIcon } from '@phosphor-icons/react/dist/csr/LinkBreak';
import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { PencilSimpleIcon } from '@phosphor-icons/react/dist/csr/PencilSimple';
import { PolygonIcon } from '@phosphor-icons/react/dist/csr/Polygon';
import { RowsIcon } from '@phosphor-icons/react/dist/csr/Rows';
import { RulerIcon } from '@phosphor-icons/react/dist/csr/Ruler';
import { ScissorsIcon } from '@phosphor-icons/react/dist/csr/Scissors';
import { SelectionSlashIcon } from '@phosphor-icons/react/dist/csr/SelectionSlash';
import { SubtractIcon } from '@phosphor-icons/react/dist/csr/Subtract';
import { TextAaIcon } from '@phosphor-icons/react/dist/csr/TextAa';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { UniteIcon } from '@phosphor-icons/react/dist/csr/Unite';
import type { DesignCommandId } from './designCommands';

/** The commands that stand in menus or have buttons, each with the same icon everywhere. */
export const commandIcons = {
  undo: ArrowUUpLeftIcon,
  redo: ArrowUUpRightIcon,
  save: FloppyDiskIcon,
  copy: CopyIcon,
  cut: ScissorsIcon,
  paste: ClipboardTextIcon,
  duplicate: CopySimpleIcon,
  rename: PencilSimpleIcon,
  group: BoundingBoxIcon,
  ungroup: SelectionSlashIcon,
  'frame-selection': HashIcon,
  autolayout: RowsIcon,
  component: DiamondsFourIcon,
  'create-instance': DiamondIcon,
  'combine-variants': DiamondsFourIcon,
  'main-component': CrosshairSimpleIcon,
  'detach-instance': LinkBreakIcon,
  union: UniteIcon,
  subtract: SubtractIcon,
  intersect: IntersectIcon,
  exclude: ExcludeIcon,
  flatten: PolygonIcon,
  'outline-text': TextAaIcon,
  'outline-stroke': BezierCurveIcon,
  'use-as-mask': CircleHalfIcon,
  'remove-mask': CircleDashedIcon,
  'flip-h': FlipHorizontalIcon,
  'flip-v': FlipVerticalIcon,
  'bring-front': ArrowLineUpIcon,
  'bring-forward': ArrowUpIcon,
  'send-backward': ArrowDownIcon,
  'send-back': ArrowLineDownIcon,
  'toggle-vis': EyeIcon,
  'toggle-lock': LockSimpleIcon,
  delete: TrashIcon,
  'zoom-fit': CornersOutIcon,
  'zoom-selection': CrosshairSimpleIcon,
  'zoom-100': MagnifyingGlassIcon,
  'toggle-rulers': RulerIcon,
} satisfies Partial<Record<DesignCommandId, Icon>>;

/**
 * Made from the entries above, so that `commandIcons[id]` has an icon for each id of this type and
 * `CommandItem` and `CommandButton` can render it without a check. 'rename' is accepted there, but
 * 'align-left' isn't, because it has no entry, although it is a command. The layer menu passes on
 * the ids of whole lists, such as `componentCommands`; a command added to that list needs an icon
 * here too, or the menu no longer compiles. Removing an entry likewise breaks the places that
 * still name its id.
 */
export type ShownCommandId = keyof typeof commandIcons;
