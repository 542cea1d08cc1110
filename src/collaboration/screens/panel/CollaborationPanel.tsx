/*
 * Draws the dialog of a shared project: its heading and connection state, the conflict and
 * warnings, and the content of the chosen tab. What it shows comes from the panel's store through
 * usePanel, while the tab and the chosen comment come in as props. The tabs get run, busy,
 * isDisabled and confirm from a context, so that they share one busy state and one error line. An
 * action passed to confirm isn't run but kept in waiting, and ConfirmationStrip then runs it or
 * drops it.
 */
import { type ComponentType, useMemo, useState } from 'react';
import { translate } from '#platform';
import { Button, ErrorLine, ModalDialog, Spinner, Tabs } from '#platform/ui';
import { CommentsTab } from '../comments/CommentsTab';
import { HistoryTab } from '../history/HistoryTab';
import { collaborationRoleLabels, connectionLabel, isConnected } from '../people/collaborationLabels';
import { PeopleTab } from '../people/PeopleTab';
import { useBusyAction } from '../useBusyAction';
import { VariantsTab } from '../variants/VariantsTab';
import styles from './CollaborationPanel.module.css';
import type { CollaborationPanelAction } from './CollaborationPanelAction';
import { ConfirmationStrip } from './ConfirmationStrip';
import type { PanelTab } from './ProjectPanelState';
import { usePanel } from './usePanel';
import { type PanelControls, PanelControlsProvider } from './usePanelControls';

interface CollaborationPanelProps {
  tab: PanelTab;
  /** The comment to show, if one was chosen. */
  selectedCommentId: string | null;
  onClose(): void;
}

/** The dialog of a shared project. */
export function CollaborationPanel({ tab, selectedCommentId, onClose }: CollaborationPanelProps) {
  const panel = usePanel();
  const { project, room, status, label, pending, conflict, warning } = usePanel(({ snapshot, warning }) => ({
    project: snapshot.project.title,
    room: snapshot.room,
    status: snapshot.status,
    label: connectionLabel(snapshot),
    pending: snapshot.pending,
    conflict: snapshot.error,
    warning,
  }));
  const { busy, error, run } = useBusyAction(panel.run);
  const [waiting, setWaiting] = useState<CollaborationPanelAction | null>(null);
  // Stricter than busy, as it also holds while there is no connection. Retrying and saving a local
  // copy look at busy alone, because they are needed just when the connection is lost or in
  // conflict.
  const isDisabled = busy || !isConnected(status);
  // Keeps the same object until one of its parts changes, so that the tabs which read the context
  // don't render again with each change of the snapshot.
  const controls = useMemo<PanelControls>(
    () => ({ run, busy, isDisabled, confirm: setWaiting }),
    [run, busy, isDisabled],
  );
  // The capital letter makes JSX take it for a component. Its key is the chosen comment, so
  // another choice mounts the tab afresh and its local state is lost.
  const Content = contents[tab];
  return (
    <ModalDialog wide className={styles.dialog} title={translate('Совместный проект')} onClose={onClose}>
      <PanelControlsProvider value={controls}>
        <div className={styles.heading}>
          <h3>{project}</h3>
          <p>
            {translate(collaborationRoleLabels[room.role])} ·{' '}
            {translate('Версия {revision}', { revision: room.revision })}
          </p>
          <p role="status">
            {translate(label)}
            {pending > 0 && ` · ${translate('Ожидают подтверждения сервера: {count}', { count: pending })}`}
          </p>
          {(status === 'offline' || status === 'reconnecting' || status === 'conflict') && (
            <Button disabled={busy} onClick={() => run({ type: 'session.retry' })}>
              {translate('Повторить подключение')}
            </Button>
          )}
        </div>
        {conflict && (
          <div className={styles.conflict}>
            <ErrorLine text={translate(conflict)} />
            <Button disabled={busy} onClick={() => run({ type: 'project.localCopy' })}>
              {translate('Сохранить локальную копию')}
            </Button>
          </div>
        )}
        {warning && <ErrorLine text={translate(warning)} />}
        <Tabs
          label={translate('Панели совместной работы')}
          className={styles.tabs}
          tabs={tabs.map(({ id, name }) => ({ id, name: translate(name) }))}
          chosen={tab}
          onChoose={(chosen) => panel.open(chosen)}
        />
        {error && <ErrorLine text={error} />}
        {busy && (
          <p role="status" className={styles.working}>
            <Spinner /> {translate('Выполняется…')}
          </p>
        )}
        <Content key={selectedCommentId} selectedCommentId={selectedCommentId} />
        {waiting && <ConfirmationStrip action={waiting} onEnd={() => setWaiting(null)} />}
      </PanelControlsProvider>
    </ModalDialog>
  );
}

/**
 * Names stay untranslated here and go through translate at each render, as this list is built
 * once, when the module loads. The order is that of the tabs on screen.
 */
const tabs: readonly { id: PanelTab; name: string }[] = [
  { id: 'people', name: 'Участники' },
  { id: 'comments', name: 'Комментарии' },
  { id: 'history', name: 'History' },
  { id: 'variants', name: 'Варианты' },
];

/**
 * A new PanelTab without an entry here doesn't compile. The list above has no such check: a tab
 * left out there merely gets no button.
 */
const contents: Record<PanelTab, ComponentType<{ selectedCommentId: string | null }>> = {
  people: PeopleTab,
  comments: CommentsTab,
  history: HistoryTab,
  variants: VariantsTab,
};
