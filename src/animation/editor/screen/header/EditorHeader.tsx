/*
 * Lays out the editor's top bar: the way back, the composition's title and size, and buttons that
 * mostly open sheets through the screen. One selection from the state feeds the whole bar, and
 * isWide decides how it is arranged. In a narrow window the save status takes the place of the
 * size line while there is something to say; in a wide one it stands at the end and the size stays
 * visible. The button for the project panel hands the same isWide to toggleProjectPanel, so that
 * its pressed look and its effect follow the same layout.
 */
import { CommandIcon } from '@phosphor-icons/react/dist/csr/Command';
import { ExportIcon } from '@phosphor-icons/react/dist/csr/Export';
import { QuestionIcon } from '@phosphor-icons/react/dist/csr/Question';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { formatShortcut, labelWithShortcut, translate } from '#platform';
import { Button, GlyphIcon, IconButton, PageTitle, spokenName, WayBack } from '#platform/ui';
import { useEditor } from '../../useEditor';
import { AssistantButton } from './AssistantButton';
import styles from './EditorHeader.module.css';
import { ProjectMenu } from './ProjectMenu';
import { SaveStatus } from './SaveStatus';

/** What is being edited, and the ways out of the editor and to everything that has no place of its own on the screen. */
export function EditorHeader({ isWide }: { isWide: boolean }) {
  const editor = useEditor();
  const { screen, saving } = editor;
  // In a wide window the chosen tab alone tells whether the project panel is open, because the
  // panel itself always shows. In a narrow one it counts as open whenever 'layers' is the active
  // panel, whichever tab is chosen. The hasStatus flag repeats the condition under which
  // SaveStatus renders something: were the two to differ, a narrow header could lose its size line
  // and show nothing instead.
  const { title, width, height, fps, isPanelOpen, hasStatus, isEmbedded, isReadOnly } = useEditor((state) => ({
    title: state.view.title,
    width: state.view.width,
    height: state.view.height,
    fps: state.view.fps,
    isPanelOpen: isWide ? state.projectPanelTab === 'project' : state.activePanel === 'layers',
    isEmbedded: state.isEmbedded,
    isReadOnly: state.isReadOnly,
    hasStatus: state.closing || state.saveStatus !== '',
  }));
  // Used for both the title and the tooltip, while the button's label stays without the key.
  const helpHint = `${translate('Горячие клавиши')} (?)`;
  return (
    <header className={styles.header}>
      <WayBack label={translate('Назад к проектам')} onClick={saving.closeEditor}>
        <GlyphIcon name="logout" size={20} className={styles.back} />
      </WayBack>
      <div className={styles.title}>
        <PageTitle>
          <button
            type="button"
            className={styles.name}
            data-tooltip="cut"
            disabled={isReadOnly}
            aria-description={translate('Свойства композиции')}
            onClick={() => screen.openSheet('compositionSettings')}
          >
            {title}
          </button>
        </PageTitle>
        {hasStatus && !isWide ? (
          <SaveStatus />
        ) : (
          <p>
            {width} × {height} · {fps} fps
          </p>
        )}
      </div>
      <IconButton
        label={translate('Панель проекта')}
        active={isPanelOpen}
        aria-pressed={isPanelOpen}
        onClick={() => editor.screen.toggleProjectPanel(isWide)}
      >
        <StackIcon weight={isPanelOpen ? 'fill' : 'regular'} />
      </IconButton>
      <Button
        kind="quiet"
        className={styles.roomy}
        icon={<CommandIcon />}
        aria-label={spokenName(`${translate('Команды')} ${formatShortcut('Mod+K')}`, translate('Палитра супер-команд'))}
        data-tooltip={labelWithShortcut('Палитра супер-команд', 'Mod+K')}
        onClick={() => screen.openSheet('commands')}
      >
        {translate('Команды')}
        <kbd>{formatShortcut('Mod+K')}</kbd>
      </Button>
      <IconButton
        label={translate('Горячие клавиши')}
        className={styles.roomy}
        title={helpHint}
        data-tooltip={helpHint}
        onClick={() => screen.openSheet('shortcuts')}
      >
        <QuestionIcon />
      </IconButton>
      <AssistantButton className={styles.shrinking} />
      <Button
        kind={isEmbedded ? 'plain' : 'main'} // its dialog has a main button
        className={styles.shrinking}
        icon={<ExportIcon weight="bold" />}
        aria-label={translate('Экспорт')}
        onClick={() => editor.screen.openSheet('export')}
      >
        <span>{translate('Экспорт')}</span>
      </Button>
      <ProjectMenu />
      {isWide && <SaveStatus />}
    </header>
  );
}
