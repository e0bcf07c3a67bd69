export { DomService } from '../../for-other-programs/dom.service';
