import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { type ReactNode, useId } from 'react';
import { serverOrigin, translate } from '#platform';
import { IconButton, SelectField, TextField } from '#platform/ui';
import { type AiProvider, aiModelSuggestions, aiProviders } from '../request/requestAiPlan';
import styles from './AiAssistantPanel.module.css';
import { useAssistant } from './useAssistant';

/** What the conversation is about, and, while it is opened, with whom. */
export function Connection({ children }: { children: ReactNode }) {
  const { store } = useAssistant();
  const isOpen = useAssistant((state) => state.areSettingsOpen);
  return (
    <>
      <div className={styles.about}>
        {children}
        <IconButton
          label={translate('Подключение AI')}
          active={isOpen}
          aria-expanded={isOpen}
          onClick={() => store.setState({ areSettingsOpen: !isOpen })}
        >
          <SlidersHorizontalIcon weight={isOpen ? 'fill' : 'regular'} />
        </IconButton>
      </div>
      {isOpen && <ConnectionFields />}
    </>
  );
}

const providers = Object.entries(aiProviders).map(([id, name]) => ({ id: id as AiProvider, name }));

const keyOpenings: Record<AiProvider, string> = { openai: 'sk-…', anthropic: 'sk-ant-…' };

function ConnectionFields() {
  const { store, chooseProvider } = useAssistant();
  const { provider, model, apiKey, workspaceId, isBusy } = useAssistant((state) => ({
    provider: state.provider,
    model: state.model,
    apiKey: state.apiKey,
    workspaceId: state.workspaceId,
    isBusy: state.pendingPrompt !== '',
  }));
  const models = useId();
  return (
    <section className={styles.connection} aria-label={translate('Подключение AI')}>
      <p>
        {translate(
          'Подключите API OpenAI или Anthropic. Нужны API-ключ и доступ к модели в кабинете провайдера. Кредиты API зависят от вашего аккаунта. Ключ хранится только до закрытия этого чата.',
        )}
      </p>
      <SelectField
        label={translate('Провайдер')}
        options={providers}
        value={provider}
        disabled={isBusy}
        onChange={chooseProvider}
      />
      <TextField
        label={translate('Модель')}
        placeholder={translate('ID модели из кабинета API')}
        list={models}
        autoComplete="off"
        autoCapitalize="off"
        spellCheck={false}
        value={model}
        disabled={isBusy}
        onChange={({ target }) => store.setState({ model: target.value })}
      />
      <datalist id={models}>
        {aiModelSuggestions[provider].map((name) => (
          <option key={name} value={name} />
        ))}
      </datalist>
      <TextField
        label={translate('API-ключ')}
        type="password"
        placeholder={keyOpenings[provider]}
        autoComplete="off"
        spellCheck={false}
        value={apiKey}
        disabled={isBusy}
        onChange={({ target }) => store.setState({ apiKey: target.value })}
      />
      {provider === 'anthropic' && (
        <>
          <TextField
            label={translate('Workspace ID (необязательно)')}
            placeholder="wrkspc_…"
            autoComplete="off"
            autoCapitalize="off"
            spellCheck={false}
            value={workspaceId}
            disabled={isBusy}
            onChange={({ target }) => store.setState({ workspaceId: target.value })}
          />
          <small>{translate('Нужен, если API-ключ Anthropic не привязан к рабочему пространству.')}</small>
        </>
      )}
      <small>
        {translate(
          'При отправке структура активной композиции и запрос передаются выбранному провайдеру через сервер студии. Медиафайлы, другие проекты и аккаунты не передаются.',
        )}
      </small>
      <small>
        {translate('Сервер')}: {serverOrigin() || location.origin}
      </small>
    </section>
  );
}
