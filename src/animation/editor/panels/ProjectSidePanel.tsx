/*
 * Puts the project's title, import and composition settings above two tabs and shows the content
 * of the chosen one. The choice lives in the editor's store, not in this component, so it outlasts
 * the panel and follows whatever else sets it there.
 */
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { translate } from '#platform';
import { IconButton, Tabs } from '#platform/ui';
import { CompositionSettingsButton } from '../compositions/CompositionSettingsButton';
import { useEditor } from '../useEditor';
import { LayersPanel } from './LayersPanel';
import { PanelTitle } from './PanelTitle';
import styles from './ProjectSidePanel.module.css';
import { ProjectContents } from './project/ProjectContents';

/** The project's compositions and media, or the layers of the edited composition. */
export function ProjectSidePanel() {
  const { store, screen } = useEditor();
  const { tab, title, isReadOnly } = useEditor(({ projectPanelTab, project, isReadOnly }) => ({
    tab: projectPanelTab,
    title: project.title,
    isReadOnly,
  }));
  // Any tab but the layers one shows the project's contents. Only one of the two is mounted at a
  // time, so what the other keeps in its own component state is lost on a switch. Read-only
  // disables the import here, but the tabs can still be changed.
  return (
    <aside className={styles.panel} aria-label={translate('Панель проекта')}>
      <header className={styles.header}>
        <PanelTitle>{translate('Проект')}</PanelTitle>
        <span title={title}>{title}</span>
        <IconButton label={translate('Импорт')} disabled={isReadOnly} onClick={() => screen.openSheet('insert')}>
          <DownloadSimpleIcon />
        </IconButton>
        <CompositionSettingsButton />
      </header>
      <Tabs
        label={translate('Панель проекта')}
        className={styles.tabs}
        tabs={[
          { id: 'project', name: translate('Проект') },
          { id: 'layers', name: translate('Слои') },
        ]}
        chosen={tab}
        onChoose={(projectPanelTab) => store.setState({ projectPanelTab })}
      />
      {tab === 'layers' ? <LayersPanel /> : <ProjectContents />}
    </aside>
  );
}
