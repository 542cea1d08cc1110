/** The origin of a server's address as the user typed it; empty for an empty one. Refuses what isn't only a server or isn't safe. */
export function originOfAddress(address: string, isInShell: boolean): string {
  if (!address.trim()) return '';
  const url = parseAddress(address.trim());
  if (url.username || url.password || url.search || url.hash || url.pathname !== '/')
    throw new Error('Укажите только адрес сервера, без пути, пароля и параметров.');
  if (url.protocol === 'https:') return url.origin;
  if (isInShell) throw new Error('Для подключения приложения нужен HTTPS-адрес сервера.');
  if (url.protocol === 'http:' && localHost.test(url.hostname)) return url.origin;
  throw new Error('Используйте HTTPS или локальный адрес тестового сервера.');
}

/** This device and the private networks around it. */
const localHost = /^(?:localhost|(?:127|10)(?:\.\d{1,3}){3}|(?:192\.168|172\.(?:1[6-9]|2\d|3[01]))(?:\.\d{1,3}){2})$/;

function parseAddress(address: string): URL {
  try {
    return new URL(address);
  } catch (cause) {
    throw new Error('Укажите адрес сервера полностью, вместе с https://', { cause });
  }
}
