import type { Editor } from '../../Editor';

/** Opens the project's contents or closes them. Where their panel always shows, it changes between them and the layers. */
export function toggleProjectPanel({ store }: Editor, isAlwaysShown: boolean): void {
  store.setState(({ activePanel, projectPanelTab, effectsOpen }) => {
    if (isAlwaysShown) return { projectPanelTab: projectPanelTab === 'project' ? 'layers' : 'project' };
    const isShown = activePanel === 'layers' && projectPanelTab === 'project' && !effectsOpen;
    return { projectPanelTab: 'project', effectsOpen: false, activePanel: isShown ? null : 'layers' };
  });
}
