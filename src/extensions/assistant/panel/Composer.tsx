import { PaperclipIcon } from '@phosphor-icons/react/dist/csr/Paperclip';
import { PaperPlaneTiltIcon } from '@phosphor-icons/react/dist/csr/PaperPlaneTilt';
import { StopIcon } from '@phosphor-icons/react/dist/csr/Stop';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { type ChangeEvent, type KeyboardEvent, type MouseEvent, useRef } from 'react';
import { hasCommandModifier, translate } from '#platform';
import { Button, DialogActions, ErrorLine, IconButton, TextArea } from '#platform/ui';
import { aiLimits } from '../plan/planValues';
import styles from './AiAssistantPanel.module.css';
import { canSend, lacksConnection } from './AssistantState';
import { useAssistant } from './useAssistant';

/** Where the next request is written, always in reach. What went wrong with the last one stands above it. */
export function Composer() {
  const { store, sendAiPrompt, stopAiRequest, attachAiAnimation } = useAssistant();
  const { prompt, isBusy, isReady, isFull, hasProposal, isUnconnected } = useAssistant((state) => ({
    prompt: state.prompt,
    isBusy: state.pendingPrompt !== '',
    isReady: canSend(state),
    isFull: state.attachments.length >= aiLimits.attachments,
    hasProposal: state.proposal !== null,
    isUnconnected: lacksConnection(state),
  }));
  const files = useRef<HTMLInputElement>(null);

  function sendByKeys(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || !hasCommandModifier(event)) return;
    event.preventDefault();
    sendAiPrompt();
  }

  function choose({ target }: ChangeEvent<HTMLInputElement>): void {
    const file = target.files?.[0];
    // The same file may be chosen again.
    target.value = '';
    attachAiAnimation(file);
  }

  /** One button, so that it keeps the focus. The second click of a double click doesn't stop what the first has sent. */
  const press = ({ detail }: MouseEvent) => {
    if (!isBusy) sendAiPrompt();
    else if (detail < 2) stopAiRequest();
  };
  return (
    <div className={styles.composer}>
      <Errors />
      <Attachments />
      <TextArea
        aria-label={translate('Запрос AI')}
        placeholder={translate('Например: перемести слой в центр и добавь два ключа…')}
        rows={3}
        maxLength={6000}
        value={prompt}
        onChange={({ target }) => store.setState({ prompt: target.value })}
        onKeyDown={sendByKeys}
      />
      {isUnconnected && <small>{translate('Чтобы отправить запрос, укажите модель и API-ключ.')}</small>}
      <DialogActions>
        <Button icon={<PaperclipIcon />} disabled={isBusy || isFull} onClick={() => files.current?.click()}>
          TGS / JSON
        </Button>
        <Button
          kind={hasProposal || isBusy ? 'plain' : 'main'} // a proposal has the main button
          icon={isBusy ? <StopIcon weight="fill" /> : <PaperPlaneTiltIcon />}
          disabled={!isBusy && !isReady}
          onClick={press}
        >
          {isBusy ? translate('Остановить') : translate('Отправить')}
        </Button>
      </DialogActions>
      <input
        ref={files}
        type="file"
        hidden
        accept=".tgs,.json,application/json,application/gzip"
        aria-label="TGS / JSON"
        onChange={choose}
      />
    </div>
  );
}

function Errors() {
  const error = useAssistant((state) => state.error);
  return (
    error && (
      <div className={styles.errors}>
        {error.split('\n').map((line) => (
          <ErrorLine key={line} text={translate(line)} />
        ))}
      </div>
    )
  );
}

function Attachments() {
  const { removeAttachment } = useAssistant();
  const { attachments, isBusy } = useAssistant((state) => ({
    attachments: state.attachments,
    isBusy: state.pendingPrompt !== '',
  }));
  if (!attachments.length) return null;
  return (
    <ul className={styles.attachments}>
      {attachments.map(({ id, label }) => (
        <li key={id}>
          <span>{label}</span>
          <IconButton label={translate('Убрать вложение')} disabled={isBusy} onClick={() => removeAttachment(id)}>
            <XIcon />
          </IconButton>
        </li>
      ))}
    </ul>
  );
}
