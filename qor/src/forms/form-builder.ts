import { Injectable } from '@angular/core';
import { Validators } from '@angular/forms';
import {
  DateConfig,
  InputConfig,
  OptionSource,
  SelectConfig,
  qorRenderCheckbox,
  qorRenderDate,
  qorRenderInput,
  qorRenderPhone,
  qorRenderRadio,
  qorRenderSelect,
} from './renderers/renderers';
import { ControlOptions, ControlRenderConfig, QorFormControl } from './form-control';
import { Controls, QorFormGroup } from './form-group';
import { GroupLayout } from './group-layout';
