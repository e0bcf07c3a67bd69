/**
 * What leaves the page loses its scroll position, and the page around it moves up. Gives a function that puts
 * everything back.
 */
export function rememberScroll(element: HTMLElement): () => void {
  const scrolled = [...ancestors(element), ...element.querySelectorAll('*')]
    .map((part) => ({ part, left: part.scrollLeft, top: part.scrollTop }))
    .filter(({ left, top }) => left || top);
  return () => scrolled.forEach(({ part, left, top }) => part.scrollTo({ left, top, behavior: 'instant' }));
}

function ancestors({ parentElement }: Element): Element[] {
  return parentElement ? [parentElement, ...ancestors(parentElement)] : [];
}
