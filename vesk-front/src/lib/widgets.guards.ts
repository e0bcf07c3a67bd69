import { AuthorizeWidgetGuard } from './auth/guards/authorize-widget.guard';

export const WidgetGuards = [AuthorizeWidgetGuard];
