/*
 * Gathers the consent to analytics, the privacy policy, a way to the connection settings and, for
 * a signed-in user, the deletion of the account. The server and the account from the studio decide
 * what is shown and for whom. Their ids also go into the identity and the key of the parts below,
 * so that these notice when the account changes.
 */
import { deployment, openExternalUrl, translate } from '#platform';
import { DialogRows, ListRow } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';
import { AnalyticsConsentSettings } from './AnalyticsConsentSettings';
import styles from './SettingsDetail.module.css';

/** What others learn about the user, whom the user has blocked, and the end of an account. */
export function PrivacyAndSecurity() {
  const { pages, account, services } = useStudio();
  // `user` is null for a guest, who therefore gets no deletion dialog and counts as 'guest' in the
  // identity below.
  const { user, epoch, origin } = useStudio((state) => state.account);
  const emailLogin = useStudio((state) => state.serverConfig.emailLogin);
  // Comes first among the places to look for a policy, before the deployment's default server and
  // the page's own origin. If none of them yields an address, the row is left out.
  const server = services.server.serverOrigin();
  // The page's own server has a policy too, but inside a host shell the page has no server.
  const policyOrigin = server || deployment.defaultServerOrigin || (!services.host.isNativeShell() && origin);
  return (
    <>
      <AnalyticsConsentSettings identity={`${server}:${user?.id ?? 'guest'}`} notify={pages.notify} />
      <DialogRows>
        {policyOrigin && (
          <ListRow mark="leads" onClick={() => openExternalUrl(`${policyOrigin}/privacy`)}>
            {translate('Политика конфиденциальности')}
          </ListRow>
        )}
        <ListRow mark="leads" onClick={() => pages.openOverlay('settingsDetail', 'Data and Storage')}>
          {translate('Настройки подключения')}
        </ListRow>
      </DialogRows>
      <p className={styles.note}>
        {translate(
          emailLogin
            ? 'Адрес электронной почты вводится на странице входа сервера аккаунтов.'
            : 'Для синхронизации войдите в один аккаунт на всех устройствах.',
        )}{' '}
        {translate(
          'Проекты сохраняются на устройстве. После входа изменения автоматически синхронизируются с сервером. Без сети можно продолжать работу локально.',
        )}
      </p>
      {user && (
        <RoomPart room="extensionScreens">
          {({ DeleteAccountDialog }) => (
            <DeleteAccountDialog
              key={`${user.id}:${epoch}`}
              notify={pages.notify}
              onDelete={() => account.onDelete(user.id)}
            />
          )}
        </RoomPart>
      )}
    </>
  );
}
