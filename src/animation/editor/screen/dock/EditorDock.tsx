import { type NavItem, NavigationBar } from '#platform/ui';
import { useEditor } from '../../useEditor';
import { activeToolOf } from './activeToolOf';
import { DockQuickSettings } from './DockQuickSettings';

/** The editor's main tools. */
export function EditorDock() {
  const { screen } = useEditor();
  const activeTool = useEditor(activeToolOf);
  return (
    <NavigationBar
      variant="editor"
      ariaLabel="Инструменты редактора"
      items={editorDockItems}
      activeId={activeTool}
      onSelect={screen.chooseChromeTool}
      expandedContent={<DockQuickSettings />}
    />
  );
}

const editorDockItems: readonly NavItem[] = [
  { id: 'shapes', label: 'Shapes', icon: 'shapes' },
  { id: 'movement', label: 'Таймлайн', icon: 'movement' },
  { id: 'install', label: 'Добавить', icon: 'install' },
  { id: 'pen', label: 'Pen', icon: 'pen' },
  { id: 'effects', label: 'Effects', icon: 'effects' },
];
