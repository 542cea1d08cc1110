import { CommandIcon } from '@phosphor-icons/react/dist/csr/Command';
import { FilmStripIcon } from '@phosphor-icons/react/dist/csr/FilmStrip';
import { FloppyDiskIcon } from '@phosphor-icons/react/dist/csr/FloppyDisk';
import { ListIcon } from '@phosphor-icons/react/dist/csr/List';
import { QuestionIcon } from '@phosphor-icons/react/dist/csr/Question';
import { SignOutIcon } from '@phosphor-icons/react/dist/csr/SignOut';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { useCallback, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { formatShortcut, labelWithShortcut, translate } from '#platform';
import { Button, CommandPalette, ErrorLine, IconButton, Spinner } from '#platform/ui';
import { DesignContextMenu } from '../commands/DesignContextMenu';
import { listDesignCommands } from '../commands/listDesignCommands';
import { pressDesignKey } from '../commands/pressDesignKey';
import { PropertiesPanel } from '../inspector/PropertiesPanel';
import { LayersPanel } from '../layers/LayersPanel';
import { createDesignShell, type DesignSaveStatus, type DesignShellHost } from './createDesignShell';
import { DesignBoard } from './DesignBoard';
import styles from './DesignEditorShell.module.css';
import { DesignToolbar } from './DesignToolbar';
import { HistoryControls } from './HistoryControls';
import { useEditorRefresh } from './useEditorRefresh';
import { useSheetOverBoard } from './useSheetOverBoard';
import { ViewControls } from './ViewControls';

/** The editor of one design. Another design or account needs a new one. */
export function DesignEditorShell(host: DesignShellHost) {
  const [shell] = useState(() => createDesignShell(host));
  const { editor, isOpening, title, saveStatus, isBusy, failure, warnings, palette, menu } = useStore(shell.store);
  const [openPanel, setOpenPanel] = useState<'layers' | 'properties'>();
  const closePanel = useCallback(() => setOpenPanel(undefined), []);
  useEffect(() => shell.start(), [shell]);
  useEffect(() => {
    const press = (event: KeyboardEvent) => pressDesignKey(shell, event);
    window.addEventListener('keydown', press);
    return () => window.removeEventListener('keydown', press);
  }, [shell]);
  useEditorRefresh(editor);
  useSheetOverBoard(shell, editor, openPanel !== undefined);
  const isIdle = editor !== null && !isOpening && !isBusy;
  const isEmpty = !editor?.getChildren(editor.state.currentPageId).length;

  return (
    <section aria-label={translate('Редактор дизайна')} data-design-editor className={styles.shell}>
      <header className={styles.header}>
        <IconButton label={translate('Назад к дизайнам')} disabled={isBusy} onClick={shell.close}>
          <SignOutIcon className={styles.back} />
        </IconButton>
        <input
          aria-label={translate('Название дизайна')}
          className={styles.title}
          maxLength={100}
          disabled={!isIdle}
          value={title}
          onChange={({ target }) => shell.setTitle(target.value)}
        />
        <small role="status">{translate(statusTexts[saveStatus])}</small>
        <span className={styles.space} />
        {editor && <HistoryControls shell={shell} editor={editor} className={styles.phoneHistory} />}
        <IconButton
          className={styles.desk}
          label={labelWithShortcut('Сохранить', 'Mod+S')}
          disabled={!isIdle}
          onClick={shell.save}
        >
          <FloppyDiskIcon weight={saveStatus === 'saved' ? 'regular' : 'fill'} />
        </IconButton>
        <Button
          kind="quiet"
          className={styles.desk}
          icon={<CommandIcon />}
          title={labelWithShortcut('Палитра супер-команд', 'Mod+K')}
          disabled={!isIdle}
          onClick={() => shell.togglePalette('commands')}
        >
          {translate('Команды')} <small>{formatShortcut('Mod+K')}</small>
        </Button>
        <IconButton
          className={styles.desk}
          label={labelWithShortcut('Горячие клавиши', '?')}
          disabled={!isIdle}
          onClick={() => shell.togglePalette('shortcuts')}
        >
          <QuestionIcon />
        </IconButton>
        <Button
          kind="main"
          icon={<FilmStripIcon weight="fill" />}
          busy={isBusy}
          disabled={!isIdle || isEmpty}
          onClick={shell.animate}
        >
          <span className={styles.word}>{translate('Анимировать')}</span>
        </Button>
        <IconButton
          className={styles.phone}
          label={translate('Палитра супер-команд')}
          disabled={!isIdle}
          onClick={() => shell.togglePalette('commands')}
        >
          <ListIcon />
        </IconButton>
      </header>
      {failure && (
        <div className={styles.failure}>
          <ErrorLine text={translate(failure)} />
          <Button disabled={isBusy} onClick={editor ? shell.save : shell.retryOpening}>
            {translate(editor ? 'Повторить сохранение' : 'Повторить')}
          </Button>
        </div>
      )}
      {warnings.length > 0 && (
        <details className={styles.warnings}>
          <summary>{`${translate('Особенности импортированного файла')} · ${warnings.length}`}</summary>
          <ul>
            {warnings.map((warning) => (
              <li key={warning}>{translate(warning)}</li>
            ))}
          </ul>
        </details>
      )}
      <div className={styles.room}>
        {editor && <LayersPanel shell={shell} editor={editor} isOpen={openPanel === 'layers'} onClose={closePanel} />}
        <div className={styles.board}>
          {editor && <DesignBoard key={editor.graph.rootId} shell={shell} editor={editor} />}
          {isOpening && (
            <p role="status" className={styles.opening}>
              <Spinner /> {translate('Открываем дизайн…')}
            </p>
          )}
          {editor && !isOpening && (
            <>
              <HistoryControls shell={shell} editor={editor} className={styles.history} />
              <DesignToolbar shell={shell} editor={editor} />
              <ViewControls shell={shell} editor={editor} />
            </>
          )}
        </div>
        {editor && (
          <PropertiesPanel shell={shell} editor={editor} isOpen={openPanel === 'properties'} onClose={closePanel} />
        )}
      </div>
      {editor && (
        <nav aria-label={translate('Панели дизайна')} className={styles.panels}>
          <button
            type="button"
            aria-pressed={openPanel === 'layers'}
            onClick={() => setOpenPanel(openPanel === 'layers' ? undefined : 'layers')}
          >
            <StackIcon size={20} />
            {translate('Слои')}
            {editor.state.selectedIds.size > 0 && ` · ${editor.state.selectedIds.size}`}
          </button>
          <button
            type="button"
            aria-pressed={openPanel === 'properties'}
            onClick={() => setOpenPanel(openPanel === 'properties' ? undefined : 'properties')}
          >
            <SlidersHorizontalIcon size={20} />
            {translate('Свойства')}
          </button>
        </nav>
      )}
      {editor && menu && <DesignContextMenu shell={shell} editor={editor} position={menu} />}
      <CommandPalette
        open={palette !== null}
        mode={palette ?? 'commands'}
        commands={palette ? listDesignCommands(shell) : []}
        onClose={shell.closePalette}
      />
    </section>
  );
}

const statusTexts: Record<DesignSaveStatus, string> = {
  saved: 'Сохранено',
  dirty: 'Есть изменения',
  saving: 'Сохранение…',
  error: 'Ошибка сохранения',
};
