export { VeskDetailDemoComponent } from '@vesk-common-root/public-api';
