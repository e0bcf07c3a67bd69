import { NgModule } from '@angular/core';
import { SwitchComponent } from './components/switch/switch.component';

/** The frame of every page; the root component places it. */
@NgModule({ imports: [SwitchComponent], exports: [SwitchComponent] })
export class AppLayoutModule {}
