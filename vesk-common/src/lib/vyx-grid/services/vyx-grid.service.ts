export { QorGridService as VyxGridService } from '@qor/grid/grid.service';
