/*
 * Draws the editor's toolbar from a fixed list, marks the tool that the state names as active, and
 * leaves each choice to the screen's chooseChromeTool, which also serves the host shell.
 */
import { translate } from '#platform';
import { type NavItem, NavigationBar } from '#platform/ui';
import { useEditor } from '../../useEditor';
import { activeToolOf } from './activeToolOf';
import { DockQuickSettings } from './DockQuickSettings';

/** The editor's main tools. */
export function EditorDock({ isWide }: { isWide: boolean }) {
  const { screen } = useEditor();
  // In a narrow window another panel can take the timeline's room. With the layers open there,
  // 'movement' isn't marked, while a wide window still marks it.
  const activeTool = useEditor((state) => activeToolOf(state, isWide || state.activePanel === 'timeline'));
  return (
    <NavigationBar
      variant="editor"
      ariaLabel={translate('Инструменты редактора')}
      items={items.map((item) => ({ ...item, label: translate(item.label) }))}
      activeId={activeTool}
      onSelect={screen.chooseChromeTool}
      expandedContent={<DockQuickSettings />}
    />
  );
}

/**
 * The ids are the names that chooseChromeTool looks up and activeToolOf returns. An id unknown to
 * the former would make a button that does nothing.
 */
const items: readonly NavItem[] = [
  { id: 'shapes', label: 'Shapes', icon: 'shapes' },
  { id: 'movement', label: 'Таймлайн', icon: 'movement' },
  { id: 'install', label: 'Добавить', icon: 'install' },
  { id: 'pen', label: 'Pen', icon: 'pen' },
  { id: 'effects', label: 'Effects', icon: 'effects' },
];
