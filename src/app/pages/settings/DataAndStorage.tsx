/*
 * Sets out two columns: rows that import, optimise and back up files, and a form that connects to
 * a server. Neither column does the work itself. They call the studio's `imports` and `account`,
 * and read the progress back from the studio state, so a spinner still tells the truth after the
 * dialog was closed and opened again.
 */
import { CloudIcon } from '@phosphor-icons/react/dist/csr/Cloud';
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { InfoIcon } from '@phosphor-icons/react/dist/csr/Info';
import { StickerIcon } from '@phosphor-icons/react/dist/csr/Sticker';
import type { FormEvent } from 'react';
import { translate } from '#platform';
import { Button, classNames, DialogRows, ListRow, Spinner, TextField } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { BackupRow } from './BackupRow';
import styles from './DataAndStorage.module.css';

/** Files that come in and go out, and the server behind the account. */
export function DataAndStorage() {
  return (
    <div className={styles.columns}>
      <Files />
      <Connection />
    </div>
  );
}

function Files() {
  const { imports } = useStudio();
  // Serves as the key of `BackupRow`: a new scope mounts the row anew, so the designs it counted
  // for one account don't linger for the next.
  const scope = useStudio(({ account }) => account.scope);
  // While this holds, a spinner takes the place of the mark that the row has otherwise.
  const isOptimizing = useStudio((state) => state.isOptimizingSticker);
  return (
    <section>
      <h3>{translate('ПРОЕКТЫ И ЭКСПОРТ')}</h3>
      <DialogRows>
        <ListRow
          mark="leads"
          icon={<DownloadSimpleIcon />}
          note={translate('Редактируемые векторные слои')}
          onClick={() => imports.chooseFile('project')}
        >
          {translate('Импорт SVG или проекта')}
        </ListRow>
        <ListRow
          {...(isOptimizing ? { aside: <Spinner /> } : { mark: 'leads' })}
          icon={<StickerIcon />}
          note={translate('Сжатие без растровых кадров')}
          onClick={() => imports.chooseFile('sticker')}
        >
          {translate('Оптимизировать .TGS')}
        </ListRow>
        <BackupRow key={scope} />
      </DialogRows>
    </section>
  );
}

/**
 * The address lives in the studio state, not in the form. Each keystroke goes there through
 * `typeServerAddress` and comes back as the field's value, which is why `connectServer` needs no
 * argument.
 */
function Connection() {
  const { account } = useStudio();
  const { serverAddress, isConnecting, isOnline, emailLogin } = useStudio((state) => ({
    serverAddress: state.serverAddress,
    isConnecting: state.isConnecting,
    isOnline: state.isOnline,
    emailLogin: state.serverConfig.emailLogin,
  }));
  // Runs for the button and for Enter in the field alike, as both submit the form.
  function connect(event: FormEvent): void {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    account.connectServer();
  }
  // `noValidate` keeps the browser's own check of a `url` field from holding back the submit, so
  // whatever was typed reaches `connectServer`. The advice at the end depends on `emailLogin`,
  // which comes with the server's configuration.
  return (
    <section>
      <h3>{translate('ПОДКЛЮЧЕНИЕ')}</h3>
      <form noValidate className={styles.server} onSubmit={connect}>
        <h4>
          <CloudIcon size={20} />
          {translate('Облачный сервер')}
          <span className={classNames(styles.status, isOnline && 'ok', isOnline && styles.ok)} />
        </h4>
        <p>{translate('Сервер нужен для входа, синхронизации и комьюнити. Редактор работает и без сети.')}</p>
        <TextField
          type="url"
          label={translate('Адрес сервера')}
          placeholder="https://example.com"
          autoComplete="url"
          autoCapitalize="none"
          spellCheck={false}
          value={serverAddress}
          onChange={({ target }) => account.typeServerAddress(target.value)}
        />
        <Button type="submit" busy={isConnecting}>
          {translate('Подключить')}
        </Button>
        <p className={styles.advice}>
          <InfoIcon size={16} />
          {translate(
            emailLogin
              ? 'Для синхронизации войдите с той же почтой на всех устройствах.'
              : 'Для синхронизации войдите в один аккаунт на всех устройствах.',
          )}
        </p>
      </form>
    </section>
  );
}
