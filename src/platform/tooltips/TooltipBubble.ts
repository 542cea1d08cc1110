import { clamp } from '#basics';
import { SpringAnimator, type SpringValues } from '../springs/SpringAnimator';
import { placeTooltip } from './placeTooltip';
import styles from './TooltipLayer.module.css';

/** The page's one tooltip. It glides from control to control, and the new text pushes the old one out. */
export class TooltipBubble {
  private readonly tail = part(document.body, styles.tail);
  private readonly bubble = part(document.body, styles.bubble);
  /** Slides out while `label` slides in. */
  private readonly previousLabel = part(this.bubble, styles.label);
  private readonly label = part(this.bubble, styles.label);
  /** Unseen; shows how wide a text is. */
  private readonly ruler = part(document.body, styles.ruler);
  private readonly animator = new SpringAnimator(
    { left: 0, right: 100, top: 0, arrow: 50, show: 0, label: 1 },
    (values) => this.draw(values),
  );
  /** 1 when the bubble last moved to the right, −1 to the left. */
  private direction = 1;
  /** The centre of the control that it was over last. */
  private arrow = 50;
  private isBelow = false;

  constructor(id: string) {
    this.bubble.id = id;
    this.bubble.role = 'tooltip';
    for (const unheard of [this.tail, this.previousLabel, this.ruler]) unheard.ariaHidden = 'true';
    this.animator.mount();
  }

  /** Says a new text, over the same or another control. */
  say(text: string, control: HTMLElement): void {
    const { left, width } = control.getBoundingClientRect();
    const isAppearing = this.isAppearing();
    this.direction = left + width / 2 >= this.arrow ? 1 : -1;
    this.previousLabel.textContent = isAppearing ? '' : this.label.textContent;
    this.label.textContent = text;
    this.animator.jump({ label: isAppearing ? 1 : 0 });
    this.animator.to({ label: 1 }, [420, 32]);
  }

  /** Comes into view over the control, or glides there when it's to be seen already. */
  showOver(control: HTMLElement): void {
    this.place(control, !this.isAppearing());
    this.animator.to({ show: 1 }, [420, 24]);
  }

  /** The edge that leads is stiffer than the one that follows, so that the bubble stretches towards its new place. */
  place(control: HTMLElement, isGliding = false): void {
    this.ruler.textContent = this.label.textContent;
    const textWidth = Math.ceil(this.ruler.getBoundingClientRect().width);
    const { clientWidth } = document.documentElement;
    const { isBelow, ...place } = placeTooltip(control.getBoundingClientRect(), textWidth, clientWidth);
    // Not at all times: a bubble that glides is narrower than its text for a moment.
    this.bubble.toggleAttribute('data-cut', place.right - place.left < textWidth);
    const [left, right] = place.arrow >= this.arrow ? [trail, lead] : [lead, trail];
    this.arrow = place.arrow;
    this.isBelow = isBelow;
    this.bubble.style.transformOrigin = isBelow ? '50% -12px' : '50% calc(100% + 12px)';
    if (isGliding) this.animator.to(place, { left, right, arrow: [300, 22], top: [260, 24] });
    else this.animator.jump(place);
  }

  hide(): void {
    this.animator.to({ show: 0 }, [420, 24]);
  }

  remove(): void {
    this.animator.unmount();
    for (const element of [this.tail, this.bubble, this.ruler]) element.remove();
  }

  private isAppearing(): boolean {
    return this.animator.get('show') < 0.3;
  }

  private draw({ left, right, top, arrow, show, label }: SpringValues): void {
    const shown = clamp(show, 0, 1);
    const width = Math.max(30, right - left);
    Object.assign(this.bubble.style, {
      width: `${width}px`,
      opacity: shown,
      visibility: shown ? 'visible' : 'hidden',
      transform: `translate(${left}px, ${top + (1 - shown) * 6}px) scale(${0.72 + 0.28 * shown})`,
    });
    const tailLeft = clamp(arrow, left + 12, left + width - 12) - 6;
    const tailTop = top + (this.isBelow ? -3 : 28) + (1 - shown) * 8;
    Object.assign(this.tail.style, {
      opacity: shown,
      transform: `translate(${tailLeft}px, ${tailTop}px) rotate(45deg) scale(${shown})`,
    });
    const arrival = clamp(label, 0, 1);
    drawLabel(this.label, arrival, this.direction * (1 - arrival));
    drawLabel(this.previousLabel, 1 - arrival, -this.direction * arrival);
  }
}

function part(place: HTMLElement, className: string | undefined): HTMLElement {
  const element = document.createElement('div');
  element.className = className ?? '';
  return place.appendChild(element);
}

const lead = [620, 36] as const;

const trail = [190, 19] as const;

function drawLabel({ style }: HTMLElement, opacity: number, shift: number): void {
  style.opacity = String(opacity);
  style.transform = `translateX(${shift * 14}px)`;
  style.filter = opacity > 0.02 && opacity < 0.98 ? `blur(${(1 - opacity) * 3}px)` : '';
}
