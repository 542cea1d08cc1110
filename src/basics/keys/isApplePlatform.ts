/** Whether shortcuts show Apple's symbols. False where there is no browser to ask. */
export function isApplePlatform(): boolean {
  if (typeof navigator === 'undefined') return false;
  const { userAgentData, platform, userAgent } = navigator as Navigator & { userAgentData?: { platform?: string } };
  return /mac|iphone|ipad|ipod/i.test(userAgentData?.platform || platform || userAgent || '');
}
