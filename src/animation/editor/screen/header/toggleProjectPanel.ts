import type { Editor } from '../../Editor';

/** Opens the project's contents or closes them. Where their panel always shows, it changes between them and the layers. */
export function toggleProjectPanel({ store }: Editor, isAlwaysShown: boolean): void {
  store.setState(({ activePanel, projectPanelTab }) => {
    if (isAlwaysShown) return { projectPanelTab: projectPanelTab === 'project' ? 'layers' : 'project' };
    const isShown = activePanel === 'layers' && projectPanelTab === 'project';
    return { projectPanelTab: 'project', activePanel: isShown ? 'timeline' : 'layers' };
  });
}
