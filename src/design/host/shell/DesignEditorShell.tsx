import { ArrowsOutIcon } from '@phosphor-icons/react/dist/csr/ArrowsOut';
import { FilmStripIcon } from '@phosphor-icons/react/dist/csr/FilmStrip';
import { FloppyDiskIcon } from '@phosphor-icons/react/dist/csr/FloppyDisk';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { SignOutIcon } from '@phosphor-icons/react/dist/csr/SignOut';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { translate } from '#platform';
import { Button, ErrorLine, IconButton, Spinner } from '#platform/ui';
import { createDesignShell, type DesignSaveStatus, type DesignShellHost } from './createDesignShell';
import { DesignBoard } from './DesignBoard';
import styles from './DesignEditorShell.module.css';
import { LayersPanel } from './LayersPanel';
import { useEditorRefresh } from './useEditorRefresh';

/** The editor of one design. Another design or account needs a new one. */
export function DesignEditorShell(host: DesignShellHost) {
  const [shell] = useState(() => createDesignShell(host));
  const { editor, isOpening, title, saveStatus, isBusy, failure, warnings } = useStore(shell.store);
  const [isPanelOpen, setPanelOpen] = useState(false);
  useEffect(() => shell.start(), [shell]);
  useEditorRefresh(editor);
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
        <IconButton label={translate('Сохранить')} disabled={!isIdle} onClick={shell.save}>
          <FloppyDiskIcon weight={saveStatus === 'saved' ? 'regular' : 'fill'} />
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
      </header>
      {failure && (
        <div className={styles.failure}>
          <ErrorLine text={translate(failure)} />
          <Button disabled={isBusy} onClick={editor ? shell.save : shell.retryOpening}>
            {translate(editor ? 'Повторить сохранение' : 'Повторить действие')}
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
        {editor && (
          <LayersPanel shell={shell} editor={editor} isOpen={isPanelOpen} onClose={() => setPanelOpen(false)} />
        )}
        <div className={styles.board}>
          {editor && <DesignBoard key={editor.graph.rootId} shell={shell} editor={editor} />}
          {isOpening && (
            <p role="status" className={styles.opening}>
              <Spinner /> {translate('Открываем дизайн…')}
            </p>
          )}
          {editor && !isOpening && (
            <div className={styles.view}>
              <IconButton
                label={translate('Уменьшить')}
                onClick={() => shell.act(() => editor.zoomToLevel(editor.state.zoom / 1.25))}
              >
                <MinusIcon />
              </IconButton>
              <button type="button" title={translate('Вместить всё')} onClick={() => shell.act(editor.zoomToFit)}>
                {Math.round(editor.state.zoom * 100)}%
              </button>
              <IconButton
                label={translate('Увеличить')}
                onClick={() => shell.act(() => editor.zoomToLevel(editor.state.zoom * 1.25))}
              >
                <PlusIcon />
              </IconButton>
              <IconButton
                label={translate('Перейти к выделенному')}
                disabled={!editor.state.selectedIds.size}
                onClick={() => shell.act(editor.zoomToSelection)}
              >
                <ArrowsOutIcon />
              </IconButton>
            </div>
          )}
        </div>
      </div>
      {editor && (
        <nav aria-label={translate('Панели дизайна')} className={styles.panels}>
          <button type="button" aria-pressed={isPanelOpen} onClick={() => setPanelOpen(!isPanelOpen)}>
            <StackIcon size={20} />
            {translate('Слои')}
            {editor.state.selectedIds.size > 0 && ` · ${editor.state.selectedIds.size}`}
          </button>
        </nav>
      )}
    </section>
  );
}

const statusTexts: Record<DesignSaveStatus, string> = {
  saved: 'Сохранено',
  dirty: 'Есть изменения',
  saving: 'Сохранение…',
  error: 'Ошибка сохранения',
};
