import { expect, test } from 'vitest';
import { originOfAddress } from './originOfAddress';

const onlyServer = 'Укажите только адрес сервера, без пути, пароля и параметров.';
const secureOrLocal = 'Используйте HTTPS или локальный адрес тестового сервера.';

test.each<[string, string]>([
  [' ', ''],
  [' https://Studio.test/ ', 'https://studio.test'],
  ['https://studio.test:8443', 'https://studio.test:8443'],
  ['http://192.168.1.20:4600', 'http://192.168.1.20:4600'],
  ['http://172.16.0.1', 'http://172.16.0.1'],
  ['http://172.32.0.1', secureOrLocal],
  ['http://localhost:4600', 'http://localhost:4600'],
  ['http://localhost.studio.test', secureOrLocal],
  ['http://10.studio.test', secureOrLocal],
  ['https://studio.test/login', onlyServer],
  ['https://studio.test/?a=1', onlyServer],
  ['https://studio.test/#a', onlyServer],
  ['https://me:secret@studio.test', onlyServer],
  ['studio.test', 'Укажите адрес сервера полностью, вместе с https://'],
])('the address "%s" leads to "%s"', (address, result) => {
  const read = () => originOfAddress(address, false);
  if (result && !result.startsWith('http')) expect(read).toThrow(result);
  else expect(read()).toBe(result);
});

test('a host shell accepts only HTTPS', () => {
  expect(originOfAddress('https://studio.test', true)).toBe('https://studio.test');
  expect(() => originOfAddress('http://localhost:4600', true)).toThrow(
    'Для подключения приложения нужен HTTPS-адрес сервера.',
  );
});
