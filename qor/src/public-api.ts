/** Exports for web pages that build their own forms. Code of this project imports files by their path. */
export { QorDefaultFormActions } from './forms/default-form-actions.component';
export { QorFormBuilder } from './forms/form-builder';
export { QorFormComponentDirective } from './forms/form-component.directive';
export { QorFormContext, qorFormEditOnlyActions } from './forms/form-context';
export { QorFormControl } from './forms/form-control';
export { type CellSpec, qorRenderResponsiveGroupWithSections } from './forms/group-layout';
export { followSiblings, observeFormValue } from './forms/follow-siblings';
export { ignoreSecondTaps } from './touch/second-tap';
