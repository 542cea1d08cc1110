import { generateId } from '#basics';
import { readStoredText, storeText } from '../device/storedText';
import { askServer } from './askServer';
import { serverOrigin } from './serverOrigin';

/** Whether the user agreed that views and installs are counted. */
export function hasAnalyticsConsent(): boolean {
  return !isWithdrawnHere && readStoredText(consentKey) === 'yes';
}

/** Keeps the user's choice. A "no" holds in this page whatever another window or a full device stores. */
export function setAnalyticsConsent(isGiven: boolean): void {
  isWithdrawnHere = true;
  if (storeText(consentKey, isGiven ? 'yes' : 'no')) isWithdrawnHere = !isGiven;
}

/** Has the server forget what it counted for this device. */
export async function withdrawAnalytics(): Promise<void> {
  const origin = serverOrigin();
  await askServer('POST /api/analytics/withdraw', { body: { deviceToken: storedDeviceToken() } });
  if (serverOrigin() !== origin) throw new Error('Server changed during deletion');
}

/** The random name under which this device was counted, if it ever was. */
export function storedDeviceToken(): string | undefined {
  return readStoredText(tokenKey) ?? unstoredToken;
}

/** The same, made at the first count. */
export function deviceToken(): string {
  const known = storedDeviceToken();
  if (known) return known;
  const token = generateId();
  if (!storeText(tokenKey, token)) unstoredToken = token;
  return token;
}

const consentKey = 'vux-community-analytics-consent:v1';

const tokenKey = 'vux-community-metric-device:v1';

let isWithdrawnHere = false;

let unstoredToken: string | undefined;
