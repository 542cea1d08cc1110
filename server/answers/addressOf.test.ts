/*
 * Checks that different spellings of one address, and IPv6 addresses that share four groups, give
 * one text.
 */
import { expect, test } from 'vitest';
import { addressOf } from './addressOf';

// 0xcb00 holds 203 and 0, and 0x7107 holds 113 and 7.
test.each([
  ['an IPv4 address', '203.0.113.7', '203.0.113.7'],
  ['an IPv4 address that comes as IPv6', '::ffff:203.0.113.7', '203.0.113.7'],
  ['the same in other signs', '::FFFF:cb00:7107', '203.0.113.7'],
  ['an IPv6 line', '2001:db8:1:2:3:4:5:6', '2001:db8:1:2::'],
  ['another address of that line', '2001:0DB8:1:2::9', '2001:db8:1:2::'],
  ['one that leaves out zeros before its end', '2001:db8::5:6:7:8:9', '2001:db8:0:5::'],
  ['this machine', '::1', '0:0:0:0::'],
])('%s', (_, ip, address) => expect(addressOf({ ip })).toBe(address));
