/** Two taps so near to each other are one double tap. */
const MILLISECONDS = 300;
const PIXELS = 30;

/**
 * Some people tap everything twice. When the first tap has closed a dialog or opened a page, the second would
 * press whatever came into its place, a payment for instance.
 */
export function ignoreSecondTaps(document: Document): void {
  let first: { event: MouseEvent; pressed: Element } | undefined;

  document.addEventListener(
    'click',
    (event) => {
      // Keys, and labels that press their field, count no taps.
      if (!event.detail) {
        return;
      }
      if (first && !first.pressed.isConnected && isNear(first.event, event)) {
        event.preventDefault();
        event.stopImmediatePropagation();
        return;
      }
      const target = event.target as Element;
      first = { event, pressed: target.closest('a, button') ?? target };
    },
    true,
  );
}

function isNear(first: MouseEvent, second: MouseEvent): boolean {
  const distance = Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY);
  return distance < PIXELS && second.timeStamp - first.timeStamp < MILLISECONDS;
}
