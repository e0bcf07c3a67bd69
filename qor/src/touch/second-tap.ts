const DOUBLE_TAP = 300;
/** Fingers don't hit the same point twice. */
const NEAR = 24;

/**
 * Ignores the second tap of a double one where the first has taken away what was tapped, such as a dialog with its
 * button: it would press what lies below.
 */
export function ignoreSecondTaps(document: Document): void {
  let last: MouseEvent | undefined;
  document.addEventListener(
    'click',
    (click) => {
      const isSecond =
        last &&
        click.timeStamp - last.timeStamp < DOUBLE_TAP &&
        Math.hypot(click.clientX - last.clientX, click.clientY - last.clientY) < NEAR &&
        !(last.target as Node).isConnected;
      if (isSecond) {
        click.stopPropagation();
        click.preventDefault();
      }
      last = click;
    },
    true,
  );
}
