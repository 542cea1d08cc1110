/*
 * Shows the assistant's dialog and joins it to the studio. One assistant is created per opened
 * panel and handed down through `AssistantProvider`, so the log, the proposal and the composer
 * share its store. The panel itself reads from that store only whether an answer is pending or a
 * decision is open, which the dialog needs to know.
 */
import { SparkleIcon } from '@phosphor-icons/react/dist/csr/Sparkle';
import { useEffect, useLayoutEffect, useState } from 'react';
import { useStore } from 'zustand';
import { compositionAsProject } from '#animation/document';
import { translate, withTexts } from '#platform';
import { ModalDialog } from '#platform/ui';
import { aiSnapshotMatches } from '../request/buildAiContext';
import { requestAiPlan } from '../request/requestAiPlan';
import styles from './AiAssistantPanel.module.css';
import { ChatLog } from './ChatLog';
import { Composer } from './Composer';
import { Connection } from './Connection';
import { type AssistantServices, createAssistant } from './createAssistant';
import { Proposal } from './Proposal';
import { AssistantProvider } from './useAssistant';

interface AiAssistantPanelProps extends Pick<AssistantServices, 'getCurrent' | 'onApply' | 'unsent'> {
  onClose(): void;
  readOnly: boolean;
}

/** Where people say in their own words what shall move, and see what would change before it does. Closing it forgets everything but what isn't sent yet. */
export function AiAssistantPanel({ getCurrent, onApply, unsent, onClose, readOnly }: AiAssistantPanelProps) {
  // The initializer runs only for the first render, so later callbacks from the parent don't
  // arrive this way.
  const [assistant] = useState(() =>
    createAssistant({ getCurrent, onApply, unsent, requestPlan: requestAiPlan, readAnimation }),
  );
  // Without a dependency list this runs after every render and gives the existing assistant the
  // latest callbacks. As a layout effect it comes before the plain effect below. `void` drops the
  // returned object, which React would otherwise take for a cleanup.
  useLayoutEffect(() => void Object.assign(assistant.services, { getCurrent, onApply }));
  // What `open` returns goes to React as the cleanup.
  useEffect(() => assistant.open(), [assistant]);
  const isBusy = useStore(assistant.store, ({ pendingPrompt }) => pendingPrompt !== '');
  const isUnanswered = useStore(assistant.store, ({ proposal, isAsked }) => isAsked || proposal !== null);
  // Read anew in each render, so the title and the check of the proposal refer to the same state
  // of the project.
  const { project, compositionId } = getCurrent();
  return (
    <ModalDialog
      title={translate('AI · текущий проект')}
      onClose={onClose}
      isWaiting={isBusy}
      isWorking={isBusy}
      isUnanswered={isUnanswered}
    >
      <AssistantProvider value={assistant}>
        <Connection>
          <SparkleIcon size={16} />
          <span className={styles.scope}>{compositionAsProject(project, compositionId).title}</span>
        </Connection>
        <ChatLog />
        <Proposal
          isReadOnly={readOnly}
          isCurrent={({ snapshot }) => aiSnapshotMatches(project, snapshot, compositionId)}
        />
        <Composer />
      </AssistantProvider>
    </ModalDialog>
  );
}

/**
 * The formats are loaded only once a file is to be read, so opening the panel doesn't wait for
 * them. A failure to load or to parse rejects the promise for the caller to handle.
 */
async function readAnimation(file: File) {
  const { importLottie } = await withTexts(import('#animation/formats'));
  return importLottie(new Uint8Array(await file.arrayBuffer()), { title: file.name });
}
