export { QorResponsiveContainer as VyxContainerDirective } from '@qor/grid/responsive-container.directive';
