/** As in the styles: panels lie over the board. The widest phones that lie on their side are wider than small tablets. */
export function isPhoneLayout(): boolean {
  return matchMedia('(width < 900px), (width < 960px) and (height < 480px)').matches;
}

/** A panel has room beside the board then, not below it. A phone that stands is as low while its keyboard is open, but never as wide. */
export function isPhoneOnItsSide(): boolean {
  return matchMedia('(480px <= width < 960px) and (height < 480px)').matches;
}
