import { NgModule } from '@angular/core';
import { SwitchComponent } from './components/switch/switch.component';

/** Gives the root component the frame of every page. */
@NgModule({ imports: [SwitchComponent], exports: [SwitchComponent] })
export class AppLayoutModule {}
