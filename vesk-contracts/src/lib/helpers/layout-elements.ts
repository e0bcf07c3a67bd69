/*
 * Builds the elements of a template's layout and tells field elements from the others. A layout
 * nests steps, sections, rows and elements, and each container factory takes its finished
 * children. Sizes and offsets start as copies of shared constants.
 */
import {
  CustomElementType,
  CustomLayoutElement,
  FieldLayoutElement,
  LayoutSizes,
  RowLayoutElement,
  SectionLayoutElement,
  StepLayoutElement,
} from '@vesk-common/adesione/models/contract-template';
import { uuidv4 } from '@vesk-common/utils/uuidv4';

export type FieldReference = Pick<FieldLayoutElement, 'type' | 'entity' | 'field'>;

interface Typed {
  type?: string | null;
}

const WHOLE_ROW: LayoutSizes = { xs: '12', sm: '12', md: '12', lg: '12' };
const USUAL_SIZE: LayoutSizes = { xs: '12', sm: '6', md: '6', lg: '4' };
const NO_OFFSET: LayoutSizes = { xs: '0', sm: '0', md: '0', lg: '0' };

/**
 * Returns a factory, not an element, so that each call makes a new id and new copies of size and
 * offset. With shared objects, resizing one element in place would resize others too.
 */
const custom =
  (type: CustomElementType, size = USUAL_SIZE) =>
  (): CustomLayoutElement => ({ type, id: uuidv4(), size: { ...size }, offset: { ...NO_OFFSET } });

/** Create new elements for a template's layout. */
export const layoutElementFactories = {
  step: (children: SectionLayoutElement[] = []): StepLayoutElement => ({ type: 'step', children }),
  section: (children: RowLayoutElement[] = []): SectionLayoutElement => ({
    type: 'section',
    title: null,
    description: null,
    hr: null,
    children,
  }),
  row: (children: RowLayoutElement['children'] = []): RowLayoutElement => ({ type: 'row', children }),
  field: ({ entity, field }: FieldReference): FieldLayoutElement => ({
    entity,
    field,
    type: 'field',
    size: { ...USUAL_SIZE },
    offset: { ...NO_OFFSET },
  }),
  divider: custom('divider', WHOLE_ROW),
  download: custom('download'),
  downloadConfirm: custom('downloadConfirm'),
  upload: custom('upload'),
  activateRecurringPayment: custom('activateRecurringPayment'),
  offerSummary: custom('offerSummary'),
};

/**
 * Flattens sections and rows, and keeps the elements in layout order.
 */
export const elementsOf = ({ children }: StepLayoutElement) =>
  children.flatMap((section) => section.children.flatMap((row) => row.children));

/**
 * An element whose type is missing, null or empty counts as a field, so test with this guard
 * instead of comparing `type` with 'field'.
 */
export function isFieldElement(element: Typed): element is FieldReference {
  return !element.type || element.type === 'field';
}

export function isFieldLayoutElement(element: Typed): element is FieldLayoutElement {
  return isFieldElement(element);
}

export function isCustomLayoutElement(element: Typed): element is CustomLayoutElement {
  return !isFieldElement(element);
}
