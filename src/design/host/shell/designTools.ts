import { CircleIcon } from '@phosphor-icons/react/dist/csr/Circle';
import { CursorIcon } from '@phosphor-icons/react/dist/csr/Cursor';
import { HandIcon } from '@phosphor-icons/react/dist/csr/Hand';
import { HashIcon } from '@phosphor-icons/react/dist/csr/Hash';
import { LineSegmentIcon } from '@phosphor-icons/react/dist/csr/LineSegment';
import { PencilSimpleIcon } from '@phosphor-icons/react/dist/csr/PencilSimple';
import { PenNibIcon } from '@phosphor-icons/react/dist/csr/PenNib';
import { RectangleIcon } from '@phosphor-icons/react/dist/csr/Rectangle';
import { SelectionIcon } from '@phosphor-icons/react/dist/csr/Selection';
import { StarIcon } from '@phosphor-icons/react/dist/csr/Star';
import { TextTIcon } from '@phosphor-icons/react/dist/csr/TextT';
import type { Icon } from '@phosphor-icons/react/dist/lib/types';
import type { Editor, EditorTool } from '#design/editor';

export interface DesignTool {
  readonly tool: EditorTool;
  readonly label: string;
  readonly Icon: Icon;
  readonly shortcut?: string;
  /** Further words under which the palette finds it. */
  readonly keywords?: string;
}

/** Whoever takes another tool is done with typing; the hand only moves the view. */
export function takeTool(editor: Editor, tool: EditorTool): void {
  if (tool !== 'HAND') editor.textEditing.leaveText();
  editor.setTool(tool);
}

/** The tools of the bar, in its order. */
export const designTools: readonly DesignTool[] = [
  { tool: 'SELECT', label: 'Выбрать', Icon: CursorIcon, shortcut: 'V' },
  { tool: 'HAND', label: 'Перемещать холст', Icon: HandIcon, shortcut: 'H' },
  { tool: 'FRAME', label: 'Фрейм', Icon: HashIcon, shortcut: 'F' },
  { tool: 'RECTANGLE', label: 'Прямоугольник', Icon: RectangleIcon, shortcut: 'R' },
  { tool: 'ELLIPSE', label: 'Эллипс', Icon: CircleIcon, shortcut: 'O' },
  { tool: 'LINE', label: 'Линия', Icon: LineSegmentIcon, shortcut: 'L' },
  { tool: 'STAR', label: 'Звезда', Icon: StarIcon },
  { tool: 'PEN', label: 'Перо', Icon: PenNibIcon, shortcut: 'P' },
  { tool: 'TEXT', label: 'Текст', Icon: TextTIcon, shortcut: 'T' },
];

/** Tools that are taken by key or command. Each shows in the place of the one that it is like, for as long as it is in the hand. */
export const rareTools: readonly (DesignTool & { readonly place: EditorTool })[] = [
  { tool: 'SECTION', label: 'Секция', Icon: SelectionIcon, shortcut: 'Shift+S', place: 'FRAME' },
  { tool: 'PENCIL', label: 'Карандаш', Icon: PencilSimpleIcon, shortcut: 'Shift+P', keywords: 'draw', place: 'PEN' },
];
